import { resolve } from 'node:path';
import type { Plugin } from 'vitest/config';

/**
 * Vitest keeps the modules that it made of our sources for the next run, by their text and its configuration. This has each
 * made of the very text that it is kept by, though the file may change while the tests run, and counts all settings.
 */
export function exactCache(): Plugin {
  const texts = new Map<string, string>();
  return {
    name: 'exact-cache',
    enforce: 'pre',
    configResolved({ configFileDependencies }) {
      configFileDependencies.push(resolve('package.json'), resolve('tsconfig.json'));
    },
    configureVitest({ project, experimental_defineCacheKeyGenerator }) {
      experimental_defineCacheKeyGenerator(({ environment, id, sourceCode }) => {
        const isOurs = project.vite.environments[environment.name] === environment;
        if (isOurs && /\.[jt]sx?$/.test(id)) texts.set(`${environment.name} ${id}`, sourceCode);
      });
    },
    load(id) {
      return texts.get(`${this.environment.name} ${id}`);
    },
  };
}
