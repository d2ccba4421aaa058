import '@/app/host/host';
import { bootstrapApplication } from '@angular/platform-browser';
import { AppComponent } from '@/app/app.component';
import { appConfig } from '@/app/app.config';
import { provideDevice } from '@/device/provide-device';

provideDevice()
  .then((device) =>
    bootstrapApplication(AppComponent, { providers: [...appConfig.providers, device] }),
  )
  .catch((error: unknown) => console.error(error));
