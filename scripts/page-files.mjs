// Finds out which scripts each address of the app needs, so that they can load side by side. It calls the
// route tables themselves, with stand-ins for all that they name besides: whatever has a route is found.
import { build } from 'esbuild';
import { existsSync, readFileSync } from 'node:fs';
import { dirname, join, relative } from 'node:path';
import { root } from './setup.mjs';

const source = join(root, 'src');

/** Stands for components, guards and services: it can be called, made, extended and asked for anything. */
const standIn = `
  const anything = new Proxy(function () {}, { get: (_, name) => name === 'then' ? undefined : name === Symbol.toPrimitive ? () => '' : anything, apply: () => undefined, construct: () => ({}) });
  module.exports = Object.create(anything);
`;

/** What route tables take from Angular. A module keeps its routes, and no decorator changes anything. */
const angular = `
  const RouterModule = { forChild: (routes) => ({ routes }) };
  const NgModule = ({ imports = [] }) => (module) => void (module.routes = imports.flatMap((each) => each?.routes ?? []));
  const decorator = function () { return () => undefined; };
  module.exports = Object.create(new Proxy({ RouterModule, NgModule }, { get: (known, name) => name === 'then' ? undefined : known[name] ?? decorator }));
`;

const fileOf = (name, importer) => {
  const path = name.startsWith('@/') ? join(source, name.slice(2)) : join(dirname(importer), name);
  return existsSync(`${path}.ts`) ? `${path}.ts` : undefined;
};

const routeTables = {
  name: 'route-tables',
  setup({ onResolve, onLoad }) {
    onResolve({ filter: /./ }, ({ path, importer, kind }) => {
      if (kind === 'entry-point') return undefined;
      if (path.startsWith('@angular/')) return { path, namespace: 'angular' };
      const file = /^(@\/|\.)/.test(path) ? fileOf(path, importer) : undefined;
      const hasRoutes =
        file &&
        /\b(Routes?|RouterModule|LoadChildren|loadComponent)\b/.test(readFileSync(file, 'utf8'));
      return hasRoutes ? { path: file } : { path, namespace: 'stand-in' };
    });
    onLoad({ filter: /./, namespace: 'angular' }, () => ({ contents: angular }));
    onLoad({ filter: /./, namespace: 'stand-in' }, () => ({ contents: standIn }));
    // Each import on demand tells what it brings.
    onLoad({ filter: /\.ts$/ }, ({ path }) => ({
      loader: 'ts',
      contents: readFileSync(path, 'utf8').replace(
        /\bimport\(\s*'([^']+)',?\s*\)/g,
        (call, name) => {
          const file = fileOf(name, path);
          return file
            ? `(globalThis.brought(${JSON.stringify(relative(root, file))}), ${call})`
            : call;
        },
      ),
    }));
  },
};

async function readRoutes() {
  const { outputFiles } = await build({
    entryPoints: [join(source, 'app/app.routes.ts')],
    bundle: true,
    write: false,
    format: 'esm',
    target: 'es2022',
    tsconfig: join(root, 'tsconfig.app.json'),
    plugins: [routeTables],
    logLevel: 'warning',
  });
  return import(`data:text/javascript,${encodeURIComponent(outputFiles[0].text)}`);
}

/** Every address with the files that its pages are loaded from: [['b2b/elearn', ['src/...ts', ...]], ...] */
export async function pageFiles() {
  let files = [];
  globalThis.brought = (file) => files.push(file);
  const pages = [];

  async function visit(routes, address, before) {
    for (const route of routes) {
      const { path = '', canMatch, loadChildren, loadComponent, children, redirectTo } = route;
      if (redirectTo !== undefined || path === '**') continue;
      files = [];
      // A frame that only some people get around these pages comes later, for them alone.
      if (path || !canMatch) await loadComponent?.();
      const below = loadChildren ? await loadChildren() : undefined;
      const needed = [...before, ...files];
      const own = [address, path].filter(Boolean).join('/');
      pages.push([own, needed]);
      await visit(children ?? [], own, needed);
      await visit([below, below?.routes].find(Array.isArray) ?? [], own, needed);
    }
  }
  await visit((await readRoutes()).routes, '', []);
  return pages;
}
