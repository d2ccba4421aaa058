import { NgModule } from '@angular/core';
import { pagesInBody } from '@/theme/b2c/page-body/page-body.module';

/** The scanner by which learners mark themselves present in a class. */
@NgModule({
  imports: [
    pagesInBody([
      {
        path: '',
        loadComponent: () =>
          import('./qrcodescanner.component').then((m) => m.QrCodeScannerComponent),
      },
    ]),
  ],
})
export class QRCodeModule {}
