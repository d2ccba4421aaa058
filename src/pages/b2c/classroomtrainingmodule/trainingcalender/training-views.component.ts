import { Calendar, type CalendarOptions, type EventContentArg } from '@fullcalendar/core';
import dayGrid from '@fullcalendar/daygrid';
import list from '@fullcalendar/list';
import timeGrid from '@fullcalendar/timegrid';
import {
  Component,
  DestroyRef,
  effect,
  ElementRef,
  inject,
  input,
  LOCALE_ID,
  output,
  signal,
  untracked,
  ViewEncapsulation,
} from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { cleanMarkup } from '@/ui/markup/clean-markup';
import { webTag } from '@/core/language/language-tag';
import { localDay } from '@/core/language/server-date';
import type { TrainingEvent } from '../training-records';
import type { CalendarView } from './calendar-state';

const views: Record<CalendarView, string> = {
  list: '',
  month: 'dayGridMonth',
  week: 'timeGridWeek',
  day: 'timeGridDay',
};
/** Seven columns are too many for a phone: its week is a list by day. */
const narrowWeek = 'listWeek';
const narrow = 640;

/** Month, week and day. It has no buttons of its own: the page turns it. */
@Component({
  selector: 'app-training-views',
  template: '',
  styleUrl: './training-views.component.css',
  // The calendar draws its own elements; the styles keep to this control by its name.
  encapsulation: ViewEncapsulation.None,
})
export class TrainingViewsComponent {
  readonly view = input.required<CalendarView>();
  readonly events = input.required<readonly TrainingEvent[]>();
  /** A day of the month was chosen, "yyyy-MM-dd". */
  readonly dayChosen = output<string>();
  /** What shows now: its first day, and its name. */
  readonly shown = output<{ start: Date; title: string }>();

  private readonly calendar: Calendar;

  constructor() {
    const translate = inject(TranslateService);
    // English with the day before the month, and "9:00 am" as on the other pages.
    const locale = webTag(inject(LOCALE_ID)).replace(/^en.*/, 'en-NZ');
    const options: CalendarOptions = {
      plugins: [dayGrid, list, timeGrid],
      locale,
      // As in the calendar of the home page.
      firstDay: 0,
      direction: document.dir === 'rtl' ? 'rtl' : 'ltr',
      headerToolbar: false,
      height: 'auto',
      dayMaxEvents: 2,
      nowIndicator: true,
      scrollTime: '08:00',
      navLinks: true,
      navLinkDayClick: (date) => this.dayChosen.emit(localDay(date)),
      dayCellDidMount: ({ el, date, view }) => {
        if (view.type !== views.month) return;
        el.addEventListener('click', ({ target }) => {
          // Links inside answer by themselves.
          if (!(target as HTMLElement).closest('a:not(.fc-event)')) {
            this.dayChosen.emit(localDay(date));
          }
        });
      },
      // Its own words are English. Dates and numbers need none.
      allDayContent: '',
      moreLinkContent: ({ num }) => `+${num}`,
      moreLinkHint: '+$0',
      navLinkHint: '$0',
      closeHint: translate.instant('CLOSE') as string,
      timeHint: translate.instant('CLASS_WHEN') as string,
      eventHint: translate.instant('TRAININGNAME') as string,
      noEventsContent: translate.instant('NOEVENTTOSHOW') as string,
      eventContent: (event) => ({ domNodes: contentOf(event) }),
      eventDidMount: ({ el, event }) => (el.title = `${event.title}\n${textOf(event)}`.trim()),
      datesSet: ({ view }) => this.shown.emit({ start: view.currentStart, title: view.title }),
    };
    const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    this.calendar = new Calendar(element, options);
    let isRendered = false;
    const isNarrow = signal(element.clientWidth < narrow);
    effect(() => {
      const view = isNarrow() && this.view() === 'week' ? narrowWeek : views[this.view()];
      untracked(() => {
        if (view) this.calendar.changeView(view);
        if (!isRendered) this.calendar.render();
        isRendered = true;
      });
    });
    effect(() => {
      const events = this.events();
      untracked(() =>
        // Else it draws itself anew for each of them.
        this.calendar.batchRendering(() => {
          this.calendar.removeAllEvents();
          for (const event of events) this.calendar.addEvent({ ...event });
          // The night takes its room only when something begins or ends in it.
          const isNightShown = this.calendar
            .getEvents()
            .some(({ allDay, start, end }) => !allDay && [start, end].some(isAtNight));
          this.calendar.setOption('slotMinTime', isNightShown ? '00:00' : '06:00');
          this.calendar.setOption('slotMaxTime', isNightShown ? '24:00' : '22:00');
        }),
      );
    });
    // It also gets another width when the menu opens beside it.
    const sizes = new ResizeObserver(() => {
      isNarrow.set(element.clientWidth < narrow);
      this.calendar.updateSize();
    });
    sizes.observe(element);
    inject(DestroyRef).onDestroy(() => {
      sizes.disconnect();
      this.calendar.destroy();
    });
  }

  turn(step: -1 | 0 | 1): void {
    if (step === 0) this.calendar.today();
    else if (step > 0) this.calendar.next();
    else this.calendar.prev();
  }
}

const isAtNight = (time: Date | null) => !!time && (time.getHours() < 6 || time.getHours() >= 22);

type Described = Pick<EventContentArg['event'], 'title' | 'extendedProps'>;

const descriptionOf = ({ extendedProps }: Described): Node =>
  cleanMarkup(String(extendedProps['description'] ?? ''));
const textOf = (event: Described): string => descriptionOf(event).textContent ?? '';

/** A month has room for the title alone; week and day tell the rest below it. */
function contentOf({ event, timeText, view }: EventContentArg): Node[] {
  const title = document.createElement('b');
  title.textContent = event.title;
  if (view.type === views.month) return [title];
  const more = document.createElement('div');
  const words = more.appendChild(document.createElement('bdi'));
  words.append(descriptionOf(event));
  // The list of a week has the time beside it.
  if (view.type === narrowWeek) {
    for (const node of [...words.childNodes]) {
      if (/\d[:.]\d\d/.test(node.textContent ?? '')) node.remove();
    }
  }
  return [title, words.hasChildNodes() ? more : new Text(` ${timeText}`)];
}
