/*
 * Finds projects by id or by acronym, ignoring the acronym's case, through two maps built from the
 * list in one go. Ids are keyed as strings, so the number 7 is found by '7'.
 */
import { getNameReduction } from '#core/lib/names.ts';
import type { Project } from '#core/records/project.ts';
import { memoizeByList } from '#core/store/memoizeByList.ts';

const indexOf = memoizeByList((projects: readonly Project[]) => {
  const byId = new Map(projects.map((project) => [String(project.id), project]));
  const byAcronym = new Map<string, Project>();
  for (const project of projects) {
    // A project answers to its acronym and its reduced name; the first project to claim a key
    // keeps it.
    for (const acronym of [project.acronym, getNameReduction(project.name)]) {
      const key = acronym?.toLowerCase();
      if (key && !byAcronym.has(key)) byAcronym.set(key, project);
    }
  }
  return { byId, byAcronym };
});

/** The project that a message names by its acronym. */
export const findProjectByAcronym = (projects: readonly Project[], acronym: string) =>
  indexOf(projects).byAcronym.get(acronym.toLowerCase());

/** By its id, else by its acronym. */
export const findProject = (projects: readonly Project[], key: string) =>
  indexOf(projects).byId.get(key) ?? findProjectByAcronym(projects, key);
