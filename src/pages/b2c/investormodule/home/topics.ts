import type { PublicPath } from '@/pages/b2c/consumerservices/public-calls.exports';

export interface PublicTopic {
  topicName: string;
  /** The picture of its first learning path. */
  topicThumbnail: string;
  paths: number;
}

/** The topics of the learning paths, by name. "-" is none. */
export function topicsOf(paths: readonly PublicPath[]): PublicTopic[] {
  const topics = new Map<string, PublicTopic>();
  for (const { TopicName, topicThumbnail } of paths) {
    if (!TopicName || TopicName === '-') continue;
    const known = topics.get(TopicName);
    if (known) known.paths++;
    else {
      const topic = { topicName: TopicName, topicThumbnail: topicThumbnail ?? '', paths: 1 };
      topics.set(TopicName, topic);
    }
  }
  return [...topics.values()].sort((one, other) => one.topicName.localeCompare(other.topicName));
}
