import type { BrowserContext } from '@playwright/test';

/** Stands in for YouTube's player, whose film plays until `isStopped`. It tells only who asks, in its address, too. */
export const youTube = (context: BrowserContext) =>
  context.route('https://www.youtube.com/**', (route) =>
    route.fulfill({
      contentType: 'text/html',
      body: `<body style="color: white">Film<script>
        let currentTime = 0;
        const say = () => {
          const info = { currentTime: ++currentTime };
          if (!globalThis.isStopped) parent.postMessage(JSON.stringify({ event: 'infoDelivery', info }), '*');
        };
        addEventListener('message', ({ data }) => {
          const isAllowed = location.search.includes('enablejsapi=1');
          if (isAllowed && JSON.parse(data).event === 'listening') setInterval(say, 1000);
        });
      </script>`,
    }),
  );
