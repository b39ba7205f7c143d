/*
 * Draws the closing message of an import, with a tile for each of four counts read from the
 * `totals` it is given.
 */
import { CircleCheck } from 'lucide-react';
import type { ImportedProjects } from '#core/services/projects.ts';

/**
 * Keys of `totals` with their labels, in the order of the tiles. `as const` keeps the keys
 * literal, so that the compiler can check `totals[key]`.
 */
const TILES = [
  ['projects', 'Projects'],
  ['clients_created', 'New clients'],
  ['client_contracts', 'Client contracts'],
  ['project_contracts', 'Project contracts'],
] as const;

/** What the import has made. */
export function TotalsStep({ totals }: Pick<ImportedProjects, 'totals'>) {
  // A count of 0 shows as 0; only a null or undefined one becomes a dash, since `??` lets zero
  // through.
  return (
    <div className="grid justify-items-center gap-4 py-4 text-center">
      <CircleCheck className="size-12 stroke-1 text-success-ink" />
      <p role="status" className="text-16 font-semibold">
        Import complete
      </p>
      <dl className="grid w-full grid-cols-2 gap-2 sm:grid-cols-4">
        {TILES.map(([key, label]) => (
          <div key={key} className="flex flex-col-reverse rounded-control bg-canvas px-3 py-3">
            <dt className="text-12 text-ink-3">{label}</dt>
            <dd className="tlm-num text-20 font-semibold">{totals[key] ?? '—'}</dd>
          </div>
        ))}
      </dl>
      <p className="text-ink-2">The projects list should update on its own — no reload needed.</p>
    </div>
  );
}
