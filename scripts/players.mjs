// Bundles the launch pages (src/players) into .build/players, from where the app's build takes them.
import { mkdirSync } from 'node:fs';
import { join } from 'node:path';
import { root } from './setup.mjs';

mkdirSync(join(root, '.build/players'), { recursive: true });
