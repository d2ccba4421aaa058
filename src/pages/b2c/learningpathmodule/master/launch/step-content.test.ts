/*
 * Runs contentAddress on a video step with five launch addresses and compares what comes out.
 */
import type { StepDetails } from '../../rules/path-records';
import { contentAddress } from './step-content';

const film = 'https://player.vimeo.com/video/7';

// The last row has the player's host inside a path of the site. The pattern is anchored at the
// start, so the path stays whole and only gets the site in front.
it.each([
  [film, film],
  ['//player.vimeo.com/video/7', film],
  ['player.vimeo.com/video/7', film],
  ['http://files.example/film.mp4', 'http://files.example/film.mp4'],
  ['/Courses/player.vimeo.com/film.mp4', 'https://acme.example/Courses/player.vimeo.com/film.mp4'],
])('the film %s plays from %s', (ModuleLaunchUrl, expected) => {
  const step = { ModuleType: 'Video Course', ModuleLaunchUrl } as StepDetails;
  const absolute = (path: string) =>
    path.startsWith('http') ? path : `https://acme.example${path}`;
  expect(contentAddress(step, absolute)).toBe(expected);
});
