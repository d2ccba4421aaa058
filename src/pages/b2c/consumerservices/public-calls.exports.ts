/** What everybody may see, without the ways in: its own door keeps a stranger's first page light. */
export { PublicCalls } from './public-calls';
export type * from './records';
export { rememberedAddress } from './remembered-address';
export { unknownDistributor } from './unknown-distributor';
