import { NgModule } from '@angular/core';
import {
  DecimalOnlyDirective,
  NumberOnlyDirective,
  NumbersDirective,
  SplCharRestrictDirective,
} from './field-directives';
import { BreadCrumbDirective, HrefDirective } from './page-directives';
import { FilterPipe, HighlightPipe, SortPipe, TranslateNumPipe } from './pipes';

@NgModule({ imports: [SplCharRestrictDirective], exports: [SplCharRestrictDirective] })
export class SplCharRestrictModule {}

const shared = [
  HrefDirective,
  NumberOnlyDirective,
  DecimalOnlyDirective,
  NumbersDirective,
  BreadCrumbDirective,
  TranslateNumPipe,
  SortPipe,
  HighlightPipe,
  FilterPipe,
];

/** Small behaviours for templates. The search pages mark words with it; other parts of the system use the rest. */
@NgModule({ imports: shared, exports: [...shared, SplCharRestrictModule] })
export class SharedDirectivesModule {}
