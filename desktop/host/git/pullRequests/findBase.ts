import { detectDefaultBranch } from '../refs/detectDefaultBranch.ts';
import { findChosenBase } from './findChosenBase.ts';
import type { Place } from './pullRequestBranch.ts';

/** The branch that a repository's others begin at, and that their pull requests go to. */
export async function findBase(place: Pick<Place, 'folder' | 'remote' | 'baseBranch'>): Promise<string> {
  return (await findChosenBase(place)) ?? detectDefaultBranch(place.folder, place.remote);
}
