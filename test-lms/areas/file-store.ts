// Files that people send with a form or a comment.
import { accept, everybody, type Call, type Calls, refuse } from '../call.ts';
import { base64 } from '../ciphers.ts';
import { domainData, switchOf, usersOf } from '../domain.ts';

/** In Base64, by the path that their sender was told. */
export const uploadsOf = domainData<Record<string, string>>('uploads', () => ({}));

async function keep({ domain, headers, number, raw, text }: Call) {
  const type = headers['content-type'] ?? '';
  // The raw body is wrapped in a Response so that formData() can split it. It needs the caller's
  // content type for that, because the boundary between the parts stands in that header.
  const form = await new Response(raw, { headers: { 'content-type': type } }).formData();
  const file = form.get('uploadFile');
  if (!(file instanceof File)) return refuse(400, 'There is no file in "uploadFile".');
  const uploads = uploadsOf(domain);
  // The folder number is the count of files already kept for the domain, whatever their module,
  // plus one. The third upload, sent for User, lands in /Uploads/User/3, so two files of one name
  // keep separate paths.
  const folder = `/Uploads/${text('ModuleName')}/${Object.keys(uploads).length + 1}`;
  const path = `${folder}/${file.name}`;
  uploads[path] = Buffer.from(await file.arrayBuffer()).toString('base64');
  // A learner's picture counts at once.
  const owner = usersOf(domain).find(({ id }) => id === number('ModuleID'));
  if (text('ModuleName') === 'User' && owner) owner['UserPhoto'] = path;
  const isEncoded =
    text('ModuleName') === 'ASSETREPOSITORY' ||
    switchOf(domain, 'rbtEncryptedurlinresponse') === 'Yes';
  // The file stays stored under the plain path. An encoded answer has to be decoded three times
  // before it matches a key of the uploads.
  return { Key: 1, Value: isEncoded ? base64(base64(base64(path))) : path };
}

export const fileStore: Calls = {
  'POST Admin/V2/SaveFile/File?DomainID=&Ref_User_Id?=&ModuleID?=&ModuleName=': accept(
    [...everybody, 'launch'],
    keep,
  ),
};
