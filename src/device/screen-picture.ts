import '@/wire/segmenter';

/** The part of the page that the window shows, as a PNG in a data address. */
export async function screenPicture(): Promise<string> {
  const { default: html2canvas } = await import('html2canvas-pro');
  const canvas = await html2canvas(document.documentElement, {
    x: window.scrollX,
    y: window.scrollY,
    width: window.innerWidth,
    height: window.innerHeight,
    logging: false,
  });
  return canvas.toDataURL('image/png');
}
