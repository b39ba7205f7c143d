/*
 * Draws one line for each repository it is given, with the base branch only where one is set; it
 * keeps no state.
 */
import type { RepositoryEntry } from '#core/desktop/git.ts';

/** The repositories that a project has on this machine, and where. */
export function ConfiguredRepositories({ repositories }: { readonly repositories: readonly RepositoryEntry[] }) {
  // An empty list still draws the section, with a count of 0. Name and path together make the key
  // of a line.
  return (
    <section className="rounded-control bg-well px-3 py-2 text-12 text-ink-2 wrap-anywhere">
      <h3 className="font-medium text-ink">Project Git Configuration</h3>
      <p>This project is configured with {repositories.length} repositories:</p>
      <ul>
        {repositories.map(({ name, path, baseBranch }) => (
          <li key={`${name} ${path}`}>
            • {name} ({path}) {baseBranch && `base: ${baseBranch}`}
          </li>
        ))}
      </ul>
    </section>
  );
}
