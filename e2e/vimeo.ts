import type { BrowserContext, Frame, Page } from '@playwright/test';

/** Stands in for Vimeo's player: 60 seconds that pass when a journey says so (`tick`). */
export const vimeo = (context: BrowserContext) =>
  context.route('https://player.vimeo.com/**', (route) =>
    route.fulfill({
      contentType: 'text/html',
      body: `<body style="color: white">Video<script>
        const say = (message) => parent.postMessage(JSON.stringify(message), '*');
        const report = (event) => say({ event, data: { seconds, duration: 60, percent: seconds / 60 } });
        let seconds = 0;
        function tick(by) {
          seconds += by;
          report('timeupdate');
          if (seconds >= 60) report('ended');
        }
        addEventListener('message', ({ data }) => {
          const { method, value } = typeof data === 'string' ? JSON.parse(data) : data;
          if (method === 'setCurrentTime') seconds = value;
          say({ method, value: value ?? null });
          if (method === 'play' || method === 'pause') report(method);
        });
        say({ event: 'ready' });
      </script>`,
    }),
  );

/** The player in a launch page, once it is there: its frame comes before its page. */
export async function frameOf(window: Page): Promise<Frame> {
  const frame = (await (await window.waitForSelector('iframe')).contentFrame())!;
  await frame.waitForURL('https://player.vimeo.com/**');
  return frame;
}
