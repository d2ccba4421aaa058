import type { DeviceTracker } from '../device';

/** Google's tracker in the web view: the native ones can't take an id that comes at run time. */
export class PhoneTracker implements DeviceTracker {
  private readonly queue: unknown[] = ((globalThis as { dataLayer?: unknown[] }).dataLayer ??= []);

  start(trackingId: string): Promise<void> {
    const script = document.createElement('script');
    script.async = true;
    script.src = `https://www.googletagmanager.com/gtag/js?id=${encodeURIComponent(trackingId)}`;
    document.head.append(script);
    void this.send('js', new Date());
    return this.send('config', trackingId, { send_page_view: false });
  }

  debugMode(): Promise<void> {
    return this.send('set', { debug_mode: true });
  }

  trackView(screen: string): Promise<void> {
    return this.send('event', 'page_view', { page_title: screen });
  }

  setUserId(id: string): Promise<void> {
    return this.send('set', { user_id: id });
  }

  reportUncaughtExceptions(on: boolean): Promise<void> {
    window.removeEventListener('error', this.report);
    if (on) window.addEventListener('error', this.report);
    return Promise.resolve();
  }

  trackEvent(category: string, action: string, label: string): Promise<void> {
    return this.send('event', action, { event_category: category, event_label: label });
  }

  trackTiming(category: string, ms: number, variable: string, label: string): Promise<void> {
    const timing = { name: variable, value: ms, event_category: category, event_label: label };
    return this.send('event', 'timing_complete', timing);
  }

  private readonly report = ({ message }: ErrorEvent) =>
    void this.send('event', 'exception', { description: message, fatal: false });

  /** The tracker only takes the `arguments` object of a call, not an array. */
  // eslint-disable-next-line @typescript-eslint/no-unused-vars -- it reads `arguments`
  private send(..._command: unknown[]): Promise<void> {
    // eslint-disable-next-line prefer-rest-params
    this.queue.push(arguments);
    return Promise.resolve();
  }
}
