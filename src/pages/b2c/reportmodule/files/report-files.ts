import { inject, Injectable, signal } from '@angular/core';
import { _, TranslateService } from '@ngx-translate/core';
import {
  AppSessionObject,
  CommonService,
  enAppSession,
  GlobalErrorHandler,
  ModalService,
  Switches,
} from '@/appservices';
import { writeSpreadsheet } from '@/core/files/spreadsheet';
import { readDay, readText } from '@/wire/answers';
import type { Column, Row } from '../report-records';
import { pdfOf, pictureOf, type Picture } from './pdf';
import { printPart, type Company } from './print-window';
import { drawTable } from './table-pages';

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
  private domainData(): Company {
    const address = this.switches.value('tfMailTo');
    return {
      CompanyLogo: this.common.brProjectLogo || '',
      CompanyAddress: address.replace(/<br[^>]*>/gi, ', ').replace(/<[^>]*>/g, ''),
      CompanyMail: this.switches.value('txtEmailTo'),
      CompanyContactNo: this.switches.value('txtPhone'),
    };
  }

  savePicture(chart: Promise<HTMLCanvasElement>, name: string): Promise<void> {
    return this.make(`${name}.png`, async () => {
      const picture = onWhite(await chart);
      const blob = await new Promise<Blob | null>((done) => picture.toBlob(done));
      return blob ?? Promise.reject(new Error('The browser made no picture.'));
    });
  }

  savePDF(chart: Promise<HTMLCanvasElement>, name: string): Promise<void> {
    return this.make(`${name}.pdf`, async () => pdfOf([await pictureOf(onWhite(await chart))]));
  }

  /** All rows, not only those on the screen. */
  saveTable(
    kind: 'pdf' | 'xlsx',
    title: string,
    columns: readonly Column[],
    rows: readonly Row[],
  ): Promise<void> {
    const headings = headingsOf(columns, (key) => this.say(key));
    return this.make(`${title}.${kind}`, async () => {
      if (kind === 'xlsx') {
        const records = rows.map((row) =>
          Object.fromEntries(
            columns.map((one, at) => [headings[at], valueOf(this.cell(row, one), one)]),
          ),
        );
        return writeSpreadsheet(
          records,
          title,
          columns.map(({ width = 160 }) => Math.round(width / 7)),
        );
      }
      const texts = rows.map((row) => columns.map((one) => String(this.cell(row, one) ?? '')));
      const pictures: Picture[] = [];
      for (const [page, lines] of drawTable({ title, headings, rows: texts })) {
        pictures.push(await pictureOf(page, lines));
      }
      return pdfOf(pictures);
    });
  }

  /** All rows as a table, for paper: the page shows some of them at a time. */
  tableOf(columns: readonly Column[], rows: readonly Row[]): HTMLTableElement {
    const table = document.createElement('table');
    const head = table.createTHead().insertRow();
    for (const heading of headingsOf(columns, (key) => this.say(key))) {
      const cell = document.createElement('th');
      cell.textContent = heading;
      head.append(cell);
    }
    const body = table.createTBody();
    for (const row of rows) {
      const line = body.insertRow();
      for (const column of columns) {
        line.insertCell().textContent = String(this.cell(row, column) ?? '');
      }
    }
    return table;
  }

  /** Call it within the click. */
  print(element: HTMLElement, title: string, withCompany: boolean): void {
    if (this.isOnPhone()) return;
    const { domainId } = this.session;
    const site = this.session.text(enAppSession.domainUrl).replace(/\/$/, '');
    const styleSheet = `${site}/assets/${domainId}/CSS/custom/style.css`;
    const company = withCompany
      ? { details: this.domainData(), heading: this.say('CONTACTUS') }
      : undefined;
    if (!printPart(element, title, styleSheet, company)) {
      this.modal.error(this.say(_('PRINT_BLOCKED')));
    }
  }

  private isOnPhone(): boolean {
    if (!this.common.isMobile()) return false;
    this.modal.success('To download and view the reports, visit web portal.');
    return true;
  }

  private async make(name: string, file: () => Promise<Blob>): Promise<void> {
    if (this.isOnPhone() || this.isBusy()) return;
    this.isBusy.set(true);
    try {
      save(await file(), name);
    } catch (error) {
      this.errors.logError(error, 'reportmodule', 'index.component', 'save()');
      this.modal.error(this.say(_('FILE_NOT_MADE')));
    } finally {
      this.isBusy.set(false);
    }
  }

  private cell(row: Row, { field, isTranslated }: Column): unknown {
    const value = row[field];
    return isTranslated && typeof value === 'string' && value ? this.say(value) : value;
  }

  private readonly say = (key: string): string => key && this.translate.instant(key);
}

/** A score or a day as a spreadsheet can reckon with it; whatever is none stays as it stands. */
export function valueOf(value: unknown, { holds }: Column): unknown {
  const text = readText(value);
  if (holds === 'number') return /^-?\d+(\.\d+)?$/.test(text) ? Number(text) : value;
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
  pen.fillRect(0, 0, canvas.width, canvas.height);
  pen.drawImage(chart, 0, 0);
  return canvas;
}

/** Hands a file to the browser, which keeps it among the downloads. */
export function save(file: Blob, name: string): void {
  const link = document.createElement('a');
  link.href = URL.createObjectURL(file);
  link.download = name;
  link.click();
  // The browser has taken the file by then.
  setTimeout(() => URL.revokeObjectURL(link.href), 60_000);
}
