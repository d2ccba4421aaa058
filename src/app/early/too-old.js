// Stands above "Please wait" and runs in every browser, however old, so it is written as people did then.
// `<plaintext>` takes the rest of the page for text: nothing of the app starts, and the sentence stays alone.
// What it asks for came with Firefox 115 and Safari 16.4.
if (![].toSorted || !document.adoptedStyleSheets) {
  document.write(
    '<p>Learning needs a newer browser: Chrome, Edge or Android WebView 119, Firefox 115, Safari 16.4, or later.' +
      '<plaintext hidden>',
  );
}
