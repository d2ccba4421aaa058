import * as StoredKeys from '@/core/session/stored-keys';
import { faultOf } from '@/ui/attachment-rules';
import { fromBase64 } from '@/wire/base64';

/** The picture of a page that the account menu has taken for support; it counts once. */
export function takePicture(): File | null {
  const [head = '', data] = (localStorage.getItem(StoredKeys.screenPicture) ?? '').split(',');
  localStorage.removeItem(StoredKeys.screenPicture);
  if (!data) return null;
  const type = /^data:([\w/]+)/.exec(head)?.[1] ?? '';
  const bytes = fromBase64(data) as Uint8Array<ArrayBuffer>;
  const file = new File([bytes], `page.${type.split('/')[1]}`, { type });
  return faultOf(file) ? null : file;
}
