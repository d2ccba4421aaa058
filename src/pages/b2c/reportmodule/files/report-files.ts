/*
 * Turns a chart or a table of report rows into a PNG, PDF or spreadsheet download, or into a
 * printed page. The three save methods pass a name and a callback to `make`, which refuses on a
 * phone or while another file is being made, runs the callback, hands the blob to `save` and
 * reports a failure. Table cells go through `cell` for translation, then become plain texts for
 * PDF and paper or typed values for a spreadsheet. Printing goes round `make`, so it neither sets
 * nor heeds `isBusy`.
 */
import { inject, Injectable, signal } from '@angular/core';
import { _, TranslateService } from '@ngx-translate/core';
import {
  AppSessionObject,
  CommonService,
  GlobalErrorHandler,
  ModalService,
  Switches,
} from '@/appservices';
import { saveFile } from '@/core/files/save-file';
import { writeSpreadsheet } from '@/core/files/spreadsheet';
import { printParts } from '@/ui/print-parts';
import { readDay, readText } from '@/wire/answers';
import type { Column, Row, Sheet } from '../report-records';
import { pdfOf, pictureOf, type Picture } from './pdf';
import { drawTable, type TextTable } from './table-pages';

/** Reports as files and on paper. On a phone each of them says where to go instead. */
@Injectable()
export class ReportFiles {
  private readonly common = inject(CommonService);
  private readonly errors = inject(GlobalErrorHandler);
  private readonly modal = inject(ModalService);
  private readonly session = inject(AppSessionObject);
  private readonly switches = inject(Switches);
  private readonly translate = inject(TranslateService);
  /** A file is being made. */
  readonly isBusy = signal(false);

  /** What the printed page says of the organisation. */
  private domainData() {
    // The address may hold markup: "Hall 1<br/><b>North</b>" becomes "Hall 1, North". Line breaks
    // must be replaced first, or the second pattern would remove them without leaving a comma.
    // Empty entries are dropped, so that the footer gets no blank lines.
    const address = this.switches.value('tfMailTo');
    return {
      logo: this.common.brProjectLogo,
      contact: [
        address.replace(/<br[^>]*>/gi, ', ').replace(/<[^>]*>/g, ''),
        this.switches.value('txtEmailTo'),
        this.switches.value('txtPhone'),
      ].filter(Boolean),
    };
  }

  savePicture(chart: Promise<HTMLCanvasElement>, name: string): Promise<void> {
    // The chart is awaited within the callback, so one that fails to draw ends in the same message
    // as a file that cannot be made.
    return this.make(`${name}.png`, async () => {
      const picture = onWhite(await chart);
      // `toBlob` answers through a callback and gives null when it can make no picture; the next
      // line turns that into a rejection that `make` reports.
      const blob = await new Promise<Blob | null>((done) => picture.toBlob(done));
      return blob ?? Promise.reject(new Error('The browser made no picture.'));
    });
  }

  savePDF(chart: Promise<HTMLCanvasElement>, name: string): Promise<void> {
    return this.make(`${name}.pdf`, async () => pdfOf([await pictureOf(onWhite(await chart))]));
  }

  /** All rows, not only those on the screen. */
  saveTable(kind: 'pdf' | 'xlsx', title: string, sheet: Sheet): Promise<void> {
    const { columns, rows } = sheet;
    return this.make(`${title}.${kind}`, async () => {
      const table = this.textsOf(sheet);
      if (kind === 'xlsx') {
        // Each record is keyed by heading, which is why `headingsOf` has to make the headings
        // unique. Cells are translated first and only then turned into numbers or dates.
        const records = rows.map((row) =>
          Object.fromEntries(
            columns.map((one, at) => [table.headings[at], valueOf(this.cell(row, one), one)]),
          ),
        );
        // Column widths are divided by 7 for the spreadsheet; a column without a width counts as
        // 160 and gets 23.
        return writeSpreadsheet(
          records,
          title,
          columns.map(({ width = 160 }) => Math.round(width / 7)),
        );
      }
      const pictures: Picture[] = [];
      // The generator draws the next page over the same canvas, so each picture is awaited before
      // the loop goes on. Collecting the pages first would give copies of the last one.
      for (const [page, lines] of drawTable({ title, ...table })) {
        pictures.push(await pictureOf(page, lines));
      }
      return pdfOf(pictures);
    });
  }

  /** All rows as a table, for paper: the page shows some of them at a time. */
  tableOf(sheet: Sheet): HTMLElement {
    const { headings, rows } = this.textsOf(sheet);
    const line = (tag: 'th' | 'td', cells: readonly string[]) =>
      made('tr', {}, ...cells.map((textContent) => made(tag, { textContent })));
    const body = made('tbody', {}, ...rows.map((cells) => line('td', cells)));
    return made('table', {}, made('thead', {}, line('th', headings)), body);
  }

  /** Call it within the click. */
  print(element: HTMLElement, title: string, withCompany: boolean): void {
    // Nothing is awaited from here to `printParts`, which keeps the whole method inside the click
    // that called it.
    if (this.isOnPhone()) return;
    const { domainId } = this.session;
    const styleSheet = this.common.addressOnSite(`assets/${domainId}/CSS/custom/style.css`);
    const header = made('header', {}, made('h1', { textContent: title }));
    const footer = made('footer', {});
    const { logo, contact } = this.domainData();
    if (withCompany && logo) header.prepend(made('img', { src: logo, alt: '' }));
    if (withCompany && contact.length) {
      footer.append(
        made('strong', { textContent: this.say('CONTACTUS') }),
        ...contact.map((textContent) => made('div', { textContent })),
      );
    }
    if (!printParts([header, element, footer], title, styleSheet)) {
      this.modal.error(_('PRINT_BLOCKED'));
    }
  }

  private isOnPhone(): boolean {
    // Besides answering, this shows the message, so ask only when an action is about to be
    // refused.
    if (!this.common.isMobile()) return false;
    this.modal.success('To download and view the reports, visit web portal.');
    return true;
  }

  private async make(name: string, file: () => Promise<Blob>): Promise<void> {
    // A second request during the first is dropped silently. No await stands between this check
    // and setting the signal, so two quick clicks cannot both get through.
    if (this.isOnPhone() || this.isBusy()) return;
    this.isBusy.set(true);
    try {
      save(await file(), name);
    } catch (error) {
      this.errors.logError(error, 'reportmodule', 'index.component', 'save()');
      this.modal.error(_('FILE_NOT_MADE'));
    } finally {
      // Runs after a failure too; otherwise one failed file would block all later ones.
      this.isBusy.set(false);
    }
  }

  private textsOf({ columns, rows }: Sheet): Omit<TextTable, 'title'> {
    return {
      headings: headingsOf(columns, this.say),
      rows: rows.map((row) => columns.map((one) => String(this.cell(row, one) ?? ''))),
    };
  }

  private cell(row: Row, { field, isTranslated }: Column): unknown {
    const value = row[field];
    // Only texts that are not empty are translated; numbers, null and missing fields pass through
    // unchanged.
    return isTranslated && typeof value === 'string' && value ? this.say(value) : value;
  }

  /**
   * An arrow function, because `textsOf` hands it to `headingsOf` by itself, where a method would
   * lose `this`. An empty key comes back as it is, without asking the translator.
   */
  private readonly say = (key: string): string => key && this.translate.instant(key);
}

function made(tag: string, content: object, ...children: HTMLElement[]): HTMLElement {
  // Sets properties, not attributes. Children are added afterwards, since setting `textContent`
  // would remove them.
  const element = Object.assign(document.createElement(tag), content);
  element.append(...children);
  return element;
}

/** A score or a day as a spreadsheet can reckon with it; whatever is none stays as it stands. */
export function valueOf(value: unknown, { holds }: Column): unknown {
  const text = readText(value);
  // Only plain decimals count: "-3" and "12.5" become numbers, while "85%", "1,5" and an empty
  // text stay as they came.
  if (holds === 'number') return /^-?\d+(\.\d+)?$/.test(text) ? Number(text) : value;
  // False for columns that do not hold days, so their values fall through to the end of the next
  // statement.
  const date = holds === 'day' && readDay(text);
  // Spreadsheets know no time zones.
  return date ? new Date(Date.UTC(date.getFullYear(), date.getMonth(), date.getDate())) : value;
}

/** In a spreadsheet, columns of one name would replace each other. */
export function headingsOf(columns: readonly Column[], say: (key: string) => string): string[] {
  const used = new Set<string>();
  return columns.map(({ heading, group }) => {
    const name = (group ? `${say(group)}: ` : '') + say(heading);
    let own = name;
    // Three columns called "Name" become "Name", "Name (2)" and "Name (3)". Checking against the
    // names in use also skips a number that a real heading has already taken.
    for (let count = 2; used.has(own); count++) own = `${name} (${count})`;
    used.add(own);
    return own;
  });
}

/** Charts are drawn on nothing, which a file shows as black. */
function onWhite(chart: HTMLCanvasElement): HTMLCanvasElement {
  const canvas = document.createElement('canvas');
  canvas.width = chart.width;
  canvas.height = chart.height;
  const pen = canvas.getContext('2d')!;
  pen.fillStyle = '#fff';
  // The white has to be laid down before the chart, or it would cover it.
  pen.fillRect(0, 0, canvas.width, canvas.height);
  pen.drawImage(chart, 0, 0);
  return canvas;
}

/** Hands a file to the browser, which keeps it among the downloads. */
export function save(file: Blob, name: string): void {
  // The address keeps the file in memory until it is revoked, hence the timer below.
  const address = URL.createObjectURL(file);
  saveFile(address, name);
  // The browser has taken the file by then.
  setTimeout(() => URL.revokeObjectURL(address), 60_000);
}
