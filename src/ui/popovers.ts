/** Firefox 115 and Safari 16 know no popovers: they load them. */
if (!('popover' in HTMLElement.prototype)) void import('@oddbird/popover-polyfill');
