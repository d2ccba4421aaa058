import type { ObjectParameter } from '@/pages/b2c/consumerservices/public-calls.exports';

/** What the list says of the topic that it shows: to people in its heading, to search engines in the page's tags. */
export function topicTexts(texts: readonly ObjectParameter[], topicName: string) {
  const textOf = (identifier: ObjectParameter['ParameterIdentifier']) =>
    texts.find(({ ParameterIdentifier }) => ParameterIdentifier === identifier)?.FieldValue ?? '';
  const title = textOf('METATITLE');
  const heading = title && textOf('METAHONE');
  const tags = title
    ? [title, textOf('METAKEYWORD'), textOf('METADESCRIPTION')]
    : [topicName, topicName, topicName];
  return { heading: heading || topicName, tags };
}
