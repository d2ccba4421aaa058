// The package has types, but does not say where.
declare module 'h5p-standalone' {
  interface Options {
    id: string;
    h5pJsonPath: string;
    frameJs: string;
    frameCss: string;
  }
  /** Gives a promise that is kept once the content shows. */
  export const H5P: new (container: HTMLElement, options: Options) => PromiseLike<void>;
}
