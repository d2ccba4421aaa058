import { wait } from '@/wire/wait';

interface Detector {
  detect(image: HTMLVideoElement): Promise<{ rawValue: string }[]>;
}
interface DetectorClass {
  new (options: { formats: string[] }): Detector;
  getSupportedFormats(): Promise<string[]>;
}

/** The browser's own, or where it has none, a decoder that the app brings. */
async function loadDetector(): Promise<Detector> {
  const options = { formats: ['qr_code'] };
  const { BarcodeDetector: own } = globalThis as { BarcodeDetector?: DetectorClass };
  if ((await own?.getSupportedFormats())?.includes('qr_code')) return new own!(options);
  const { BarcodeDetector, prepareZXingModule } = await import('barcode-detector/ponyfill');
  const locateFile = (name: string) => new URL(`assets/qr/${name}`, document.baseURI).href;
  prepareZXingModule({ overrides: { locateFile } });
  return new BarcodeDetector({ formats: ['qr_code'] });
}

/** Looks for a QR code with the browser's camera. */
export class CameraReader {
  /** Counts up with each stop, so that a camera that starts too late is let go. */
  private turn = 0;

  /** Browsers give the camera to pages on a secure address alone. */
  static readonly isAvailable = (): boolean => !!navigator.mediaDevices?.getUserMedia;

  /**
   * Shows the camera that looks away from the learner, or the only one, and gives the first code; null
   * when it was stopped before. Rejects when there is no camera or it may not be used.
   */
  async read(video: HTMLVideoElement): Promise<string | null> {
    const turn = this.turn;
    const facingMode = { ideal: 'environment' };
    const stream = await navigator.mediaDevices.getUserMedia({ video: { facingMode } });
    try {
      const detector = await loadDetector();
      video.srcObject = stream;
      await video.play();
      while (turn === this.turn) {
        const [found] = await detector.detect(video).catch(() => []);
        if (found) return found.rawValue;
        // Ten looks a second are enough, and leave the phone some air.
        await wait(100);
      }
      return null;
    } finally {
      for (const track of stream.getTracks()) track.stop();
      video.srcObject = null;
    }
  }

  stop(): void {
    this.turn++;
  }
}
