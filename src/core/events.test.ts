/*
 * Checks that neither a handler that leaves during a call nor one that throws keeps later handlers
 * from being called.
 */
import { Events } from './events';

it('the bus calls who listens at that moment, in order, whatever one of them does', () => {
  // `publish` reports the thrown error here.
  vi.spyOn(console, 'error').mockReturnValue();
  const events = new Events();
  const heard: string[] = [];
  const once = (id: string) => {
    heard.push(`once ${id}`);
    events.unsubscribe('domainLoaded', once);
  };
  events.subscribe('domainLoaded', once);
  events.subscribe('domainLoaded', () => {
    throw new Error('broken');
  });
  events.subscribe('domainLoaded', (id) => heard.push(`always ${id}`));
  events.publish('domainLoaded', '7');
  events.publish('domainLoaded', '8');
  // `unsubscribe` stores a new list, so the running loop still reaches everyone.
  expect(heard).toEqual(['once 7', 'always 7', 'always 8']);
});
