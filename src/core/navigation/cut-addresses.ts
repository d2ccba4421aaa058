import { DefaultUrlSerializer, type UrlTree } from '@angular/router';
import { mendedAddress } from './mended-address';

/** Reads addresses that were cut off within a sign such as "%2B", as some mails do: the page then says so. */
export class CutAddresses extends DefaultUrlSerializer {
  override parse(address: string): UrlTree {
    return super.parse(mendedAddress(address));
  }
}
