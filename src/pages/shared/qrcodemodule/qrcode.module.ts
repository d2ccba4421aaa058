import { NgModule } from '@angular/core';
import { pagesInBody } from '@/theme/b2c/page-body/page-body.module';
import { QrCodeScannerComponent } from './qrcodescanner.component';

/** The scanner by which learners mark themselves present in a class. */
@NgModule({ imports: [pagesInBody([{ path: '', component: QrCodeScannerComponent }])] })
export class QRCodeModule {}
