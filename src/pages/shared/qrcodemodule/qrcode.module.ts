import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { PageBodyComponent } from '@/layout/layout.module';

/** The scanner by which learners mark themselves present in a class. */
@NgModule({
  imports: [
    RouterModule.forChild([
      {
        path: '',
        component: PageBodyComponent,
        children: [
          {
            path: '',
            loadComponent: () =>
              import('./qrcodescanner.component').then((m) => m.QrCodeScannerComponent),
          },
        ],
      },
    ]),
  ],
})
export class QRCodeModule {}
