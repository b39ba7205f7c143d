import { gzipSync } from 'node:zlib';
import type { Plugin, Rolldown } from 'vite';

/** What is drawn first for most who open the client: an owner's home in its frame. */
const FIRST = ['app/main.tsx', 'app/home/page.tsx'];
/** Bytes: of JavaScript as it runs, of CSS as it travels. */
const LIMITS = { JavaScript: 450_000, CSS: 40_000 };

/** Fails the build of a client whose first page would load too much before it is drawn. */
export function firstLoadLimit(): Plugin {
  return {
    name: 'first-load-limit',
    // A build for reading has its own sizes.
    apply: ({ build }, { command }) => command === 'build' && build?.minify !== false,
    generateBundle: {
      order: 'post',
      handler(_, bundle) {
        const sizes = firstLoad(bundle);
        for (const kind of ['JavaScript', 'CSS'] as const) {
          if (sizes[kind] <= LIMITS[kind]) continue;
          const [size, limit] = [sizes[kind], LIMITS[kind]].map((bytes) => `${Math.ceil(bytes / 1000)} KB`);
          this.error(
            `/home loads ${size} of ${kind} before it is drawn; ${limit} is the most. Load on demand what can wait.`,
          );
        }
      },
    },
  };
}

/** Bytes of all files that the browser needs for the first page: those of its modules, and what these import statically. */
export function firstLoad(bundle: Rolldown.OutputBundle): Record<keyof typeof LIMITS, number> {
  const chunks = new Set<Rolldown.OutputChunk>();
  const styles = new Set<string>();
  function add(chunk: Rolldown.OutputChunk): void {
    if (chunks.has(chunk)) return;
    chunks.add(chunk);
    for (const file of chunk.viteMetadata?.importedCss ?? []) styles.add(file);
    for (const file of chunk.imports) add(bundle[file] as Rolldown.OutputChunk);
  }
  for (const file of Object.values(bundle)) {
    if (file.type === 'chunk' && FIRST.some((module) => file.moduleIds.some((id) => id.endsWith(`/${module}`))))
      add(file);
  }
  return {
    JavaScript: sum([...chunks].map(({ code }) => Buffer.byteLength(code))),
    CSS: sum([...styles].map((file) => gzipSync((bundle[file] as Rolldown.OutputAsset).source).byteLength)),
  };
}

function sum(sizes: readonly number[]): number {
  return sizes.reduce((all, bytes) => all + bytes, 0);
}
