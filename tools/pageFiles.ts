import type { Plugin, Rolldown } from 'vite';

const MAIN = 'app/main.tsx';
const FONTS = 'ui/brand/fonts.css';
const PAGE = /\/app\/([^/]+)\/page\.tsx$/;

interface PageFiles {
  /** The sheet with the typefaces, which the loading screen needs before the client's code is there. */
  readonly fonts: string | undefined;
  readonly files: readonly string[];
  /** By the first part of its address: places in the list of files. */
  readonly pages: Readonly<Record<string, readonly number[]>>;
}

/**
 * Writes into the client's page which files each of its pages needs, so that `prefetch.js` can ask for them beside those of
 * the frame, which asks for a page only once it has started. `start.js` finds the typefaces there.
 */
export function pageFiles(): Plugin {
  return {
    name: 'page-files',
    apply: 'build',
    transformIndexHtml: {
      order: 'post',
      handler: (_, { bundle = {} }) => [
        {
          tag: 'meta',
          attrs: { name: 'page-files', content: JSON.stringify(listPageFiles(bundle)) },
          injectTo: 'head-prepend',
        },
      ],
    },
  };
}

/** Without those that the frame loads in any case. */
export function listPageFiles(bundle: Rolldown.OutputBundle): PageFiles {
  const chunks = Object.values(bundle).filter((file) => file.type === 'chunk');
  const frame = chunks.filter(({ moduleIds }) => moduleIds.some((id) => id.endsWith(`/${MAIN}`)));
  const ofFrame = filesOf(frame, bundle);
  const files = new Set<string>();
  const pages: Record<string, readonly number[]> = {};
  for (const chunk of chunks) {
    const name = PAGE.exec(chunk.facadeModuleId ?? '')?.[1];
    if (!name) continue;
    const own = [...filesOf([chunk], bundle)].filter((file) => !ofFrame.has(file));
    for (const file of own) files.add(file);
    pages[name] = own.map((file) => [...files].indexOf(file));
  }
  const fonts = Object.values(bundle).find((file) => file.type === 'asset' && file.originalFileNames.includes(FONTS));
  return { fonts: fonts?.fileName, files: [...files], pages };
}

/** With what they import, styles included. */
function filesOf(chunks: readonly Rolldown.OutputChunk[], bundle: Rolldown.OutputBundle): ReadonlySet<string> {
  const found = new Set(chunks.map(({ fileName }) => fileName));
  for (const name of found) {
    const file = bundle[name]!;
    if (file.type !== 'chunk') continue;
    for (const other of [...file.imports, ...(file.viteMetadata?.importedCss ?? [])]) found.add(other); // which the loop comes to, too
  }
  return found;
}
