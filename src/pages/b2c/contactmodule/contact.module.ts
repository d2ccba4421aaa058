/*
 * Hands a single route, the empty path with `ContactComponent`, to `pagesInBody` and imports the
 * result.
 */
import { NgModule } from '@angular/core';
import { pagesInBody } from '@/theme/b2c/page-body/page-body.module';
import { ContactComponent } from './contact.component';

@NgModule({ imports: [pagesInBody([{ path: '', component: ContactComponent }])] })
export class Contactb2cModule {}
