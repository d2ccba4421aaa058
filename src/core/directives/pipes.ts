import { inject, Pipe, type PipeTransform } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { escapeRegExp } from './field-rules';

const digitKeys = ['ZERO', 'ONE', 'TWO', 'THREE', 'FOUR', 'FIVE', 'SIX', 'SEVEN', 'EIGHT', 'NINE'];

/** A number in the digits of the learner's language, and in those of the next one they choose. */
@Pipe({ name: 'translateNum', pure: false })
export class TranslateNumPipe implements PipeTransform {
  private readonly translate = inject(TranslateService);

  transform(value: string | number | null | undefined): string {
    const text = String(value ?? '');
    if (!/^\d+$/.test(text)) return text;
    return [...text]
      .map((digit) => this.translate.instant(digitKeys[Number(digit)]!) as string)
      .join('');
  }
}

/** Sorts the list itself. */
@Pipe({ name: 'sort' })
export class SortPipe implements PipeTransform {
  transform<T>(list: T[] | null | undefined, field: keyof T): T[] | undefined {
    if (!Array.isArray(list)) return undefined;
    return list.sort((a, b) => (a[field] < b[field] ? -1 : a[field] > b[field] ? 1 : 0));
  }
}

/**
 * Markup with each place marked where the searched text occurs: for `[innerHTML]`. It looks at what
 * people read, so that tags and signs such as "&amp;" stay whole.
 */
@Pipe({ name: 'highlight' })
export class HighlightPipe implements PipeTransform {
  transform(text: string | null | undefined, search?: string | null): string | undefined {
    if (!text) return undefined;
    if (!search) return text;
    // Nothing in a template runs or loads.
    const markup = document.createElement('template');
    markup.innerHTML = text;
    const walker = document.createTreeWalker(markup.content, NodeFilter.SHOW_TEXT);
    const texts: Text[] = [];
    while (walker.nextNode()) texts.push(walker.currentNode as Text);
    const wanted = new RegExp(`(${escapeRegExp(search)})`, 'gi');
    for (const node of texts) {
      const parts = node.data.split(wanted);
      if (parts.length > 1) {
        node.replaceWith(...parts.map((part, at) => (at % 2 ? marked(part) : part)));
      }
    }
    return markup.innerHTML;
  }
}

function marked(text: string): HTMLElement {
  const mark = document.createElement('mark');
  mark.className = 'highlight_color_global';
  mark.textContent = text;
  return mark;
}

/** The rows whose field holds the value: `rows | filter: ['Status', chosen]`. */
@Pipe({ name: 'filter' })
export class FilterPipe implements PipeTransform {
  transform<T>(list: T[] | null | undefined, [field, value]: [keyof T, unknown]): T[] | undefined {
    if (!Array.isArray(list)) return undefined;
    const textOf = (one: unknown) => String(one).trim();
    return list.filter(
      (row) =>
        row[field] !== undefined && row[field] !== null && textOf(row[field]) === textOf(value),
    );
  }
}
