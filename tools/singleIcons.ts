import { readFileSync } from 'node:fs';
import type { Plugin } from 'vite';

const PACKAGE = 'node_modules/lucide-react/dist/esm/lucide-react.mjs';

/** Has tests import each icon from its own file: the package as a whole reads 2,000 of them, anew for each test file. */
export function singleIcons(): Plugin {
  const files = new Map<string, string>();
  for (const [, names, file] of readFileSync(PACKAGE, 'utf8').matchAll(
    /^export \{ (.+) \} from '.\/icons\/(.+).mjs'/gm,
  )) {
    for (const name of names!.split(', ')) files.set(name.replace('default as ', ''), file!);
  }

  const importEach = (whole: string, list: string) => {
    const names = list
      .replace(/type \w+/g, '')
      .split(/[\s,]+/)
      .filter(Boolean);
    if (!names.every((name) => files.has(name))) return whole;
    const imports = names.map((name) => `import ${name} from 'lucide-react/icons/${files.get(name)}';`);
    return imports.join(' ') + whole.replace(/[^\n]/g, ''); // what follows keeps its line
  };
  return {
    name: 'single-icons',
    enforce: 'pre',
    transform: (code) => code.replace(/^import \{([^}]*)\} from 'lucide-react';/gm, importEach),
  };
}
