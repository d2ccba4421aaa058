import { ScriptLoaderService } from './script-loader-service';

it('adds each script to every target, again on each call unless it is wanted once', async () => {
  document.body.innerHTML = '<main></main><main></main>';
  const loader = new ScriptLoaderService();
  const added = () =>
    [...document.querySelectorAll('main')].map((main) =>
      [...main.children].map((script) => script.getAttribute('src')),
    );
  // Scripts of a page without a browser behind it are never fetched.
  expect(await loader.loadScripts('main', ['a.js', 'b.js'], true)).toEqual([
    { src: 'a.js', loaded: true },
    { src: 'b.js', loaded: true },
  ]);
  await loader.loadScript('main', 'a.js', true);
  expect(added()).toEqual([
    ['a.js', 'b.js'],
    ['a.js', 'b.js'],
  ]);
  await loader.load('main', 'a.js');
  expect(added()[0]).toEqual(['a.js', 'b.js', 'a.js']);
});
