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

/** The small behaviours that the screens of every area use. */
@NgModule({ imports: shared, exports: [...shared, SplCharRestrictModule] })
export class SharedDirectivesModule {}
