/*
 * Turns a flat list of contracts into clients, each with its own contracts and with its projects,
 * which hold theirs. `clientGroups` groups by client and leaves each group to `projectsOf`, which
 * does the same by project. Contracts without a client or project gather under `NO_ID`.
 */
import { byName } from '../lib/byName.ts';
import { groupBy } from '../lib/groupBy.ts';
import type { Contract } from '../records/contract.ts';

export interface ListedClient {
  readonly id: string;
  readonly name: string;
  readonly color: string | null;
}

export interface ListedProject {
  readonly id: string;
  readonly name: string;
  readonly acronym: string | null;
}

interface ProjectEntry extends ListedProject {
  readonly contracts: readonly Contract[];
}

export interface ClientGroup extends ListedClient {
  /** The client's own; those of its projects stand there. */
  readonly clientContracts: readonly Contract[];
  readonly projects: readonly ProjectEntry[];
}

/** The id of what a contract lacks: its client, or its project. */
export const NO_ID = '__none__';

/** Contracts by client and project, both from A to Z. */
export function clientGroups(contracts: readonly Contract[]): readonly ClientGroup[] {
  return [...groupBy(contracts, ({ client_id }) => client_id || NO_ID)]
    .map(([id, ofClient]) => {
      // A group exists only because a contract fell into it, so there is a first one. It alone
      // gives the client's name and colour.
      const { client_name, client_color } = ofClient[0]!;
      return {
        id,
        name: client_name || '(No client)',
        color: client_color ?? null,
        clientContracts: ofClient.filter(({ scope }) => scope === 'client'),
        projects: projectsOf(ofClient),
      };
    })
    .sort(byName);
}

function projectsOf(ofClient: readonly Contract[]): readonly ProjectEntry[] {
  // The exact opposite of the filter for `clientContracts`, so each contract of a client lands in
  // one place only.
  const ofProjects = ofClient.filter(({ scope }) => scope !== 'client');
  return [...groupBy(ofProjects, ({ project_id }) => project_id || NO_ID)]
    .map(([id, contracts]) => ({
      id,
      name: contracts.find(({ project_name }) => project_name)?.project_name ?? '(No project)',
      acronym: contracts.find(({ project_acronym }) => project_acronym)?.project_acronym ?? null,
      contracts,
    }))
    .sort(byName);
}
