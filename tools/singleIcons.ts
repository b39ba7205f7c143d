import { readFileSync } from 'node:fs';
import type { Plugin } from 'vite';

const PACKAGE = 'node_modules/lucide-react/dist/esm/lucide-react.mjs';

/**
 * Imports each icon from its own file. The package as a whole has 2,000 of them: tests would read all, anew for each test
 * file, and a build would take each part of the client for one that needs them all.
 */
export function singleIcons(): Plugin {
  const files = new Map<string, string>();
  for (const [, names, file] of readFileSync(PACKAGE, 'utf8').matchAll(
    /^export \{ (.+) \} from '.\/icons\/(.+).mjs'/gm,
  )) {
    for (const name of names!.split(', ')) files.set(name.replace('default as ', ''), file!);
  }

  const importEach = (whole: string, list: string) => {
    const icons = list
      .replace(/type \w+/g, '')
      .split(',')
      .filter((name) => name.trim())
      .map((name) => name.trim().split(' as ') as [string, string?]);
    if (!icons.every(([name]) => files.has(name))) return whole;
    const imports = icons.map(([name, own = name]) => `import ${own} from 'lucide-react/icons/${files.get(name)}';`);
    return imports.join(' ') + whole.replace(/[^\n]/g, ''); // what follows keeps its line
  };
  return {
    name: 'single-icons',
    enforce: 'pre',
    transform: (code) => code.replace(/^import \{([^}]*)\} from 'lucide-react';/gm, importEach),
  };
}
