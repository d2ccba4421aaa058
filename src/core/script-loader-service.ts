import { Injectable } from '@angular/core';

export interface LoadedScript {
  src: string;
  loaded: boolean;
}

/** Adds script files of the app's own assets to the page while it runs. */
@Injectable({ providedIn: 'root' })
export class ScriptLoaderService {
  private readonly _scripts = new Map<string, LoadedScript>();

  /**
   * Resolves when the script stands in every element that `target` selects, not when it has run.
   * With `once`, an address that was added before is left out.
   */
  loadScript(target: string, src: string, once = false): Promise<LoadedScript> {
    const script = this._scripts.get(src) ?? { src, loaded: false };
    this._scripts.set(src, script);
    if (!script.loaded || !once) {
      for (const parent of document.querySelectorAll(target)) {
        const element = document.createElement('script');
        element.src = src;
        parent.append(element);
      }
      script.loaded = true;
    }
    return Promise.resolve({ ...script });
  }

  loadScripts(target: string, sources: string[], once = false): Promise<LoadedScript[]> {
    return Promise.all(sources.map((src) => this.loadScript(target, src, once)));
  }

  load(target: string, ...sources: string[]): Promise<LoadedScript[]> {
    return this.loadScripts(target, sources);
  }
}
