import { existsSync, readdirSync, readFileSync } from 'node:fs';
import type { Plugin, Rolldown } from 'vite';

/** Styles, and libraries that bring others within their own files, or notices beside their licence. */
const ALWAYS = ['tailwindcss', 'es-toolkit', 'html2pdf.js', 'otpauth'];
/** What jsPDF took over from others, each in its own words. Most of the file lists what was bundled. */
const NOTICES = 'node_modules/html2pdf.js/dist/html2pdf.min.js.LICENSE.txt';

const HEAD = `# More licences

Those of typefaces and styles, and of libraries that others bring within their own files:`;

/** Writes the licences that `build.license` leaves out: it lists the packages whose scripts the build reads, and no others. */
export function moreLicences(fileName: string): Plugin {
  return {
    name: 'more-licences',
    apply: 'build',
    generateBundle(_, bundle) {
      const folders = new Set([...packagesOfFiles(bundle), ...ALWAYS.map((name) => `node_modules/${name}`)]);
      for (const folder of folders) for (const other of dependenciesOf(folder)) folders.add(other); // which the loop comes to, too
      const notices = readFileSync(NOTICES, 'utf8').match(/\/\*(?:(?!\*\/)[^])*@license[^]*?\*\//g) ?? [];
      const texts = [HEAD, ...[...folders].map(licenceOf), '## Notices within jspdf', ...notices];
      this.emitFile({ type: 'asset', fileName, source: `${texts.join('\n\n')}\n` });
    },
  };
}

/** Of files that the build takes over as they are, such as typefaces. */
function packagesOfFiles(bundle: Rolldown.OutputBundle): readonly string[] {
  const files = Object.values(bundle).flatMap((file) => (file.type === 'asset' ? file.originalFileNames : []));
  return files.flatMap((name) => /^node_modules\/(@[^/]+\/)?[^/]+/.exec(name)?.[0] ?? []);
}

function dependenciesOf(folder: string): readonly string[] {
  const { dependencies, optionalDependencies } = packageIn(folder);
  const names = Object.keys({ ...dependencies, ...optionalDependencies }).filter((name) => !name.startsWith('@types/'));
  return names.map((name) => {
    const own = `${folder}/node_modules/${name}`;
    return existsSync(own) ? own : `node_modules/${name}`;
  });
}

function licenceOf(folder: string): string {
  const { name, license } = packageIn(folder);
  const files = readdirSync(folder).filter((file) => /^(licen[cs]e|notice)/i.test(file));
  const texts = files.map((file) => readFileSync(`${folder}/${file}`, 'utf8').trim());
  return [`## ${name} (${license})`, ...texts].join('\n\n');
}

interface Package {
  readonly name: string;
  readonly license: string;
  readonly dependencies?: Readonly<Record<string, string>>;
  readonly optionalDependencies?: Readonly<Record<string, string>>;
}

function packageIn(folder: string): Package {
  return JSON.parse(readFileSync(`${folder}/package.json`, 'utf8')) as Package;
}
