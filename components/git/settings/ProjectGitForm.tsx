/*
 * Edits the repositories of one project as a list of rows. The config lives in
 * useProjectGitConfig: each edit here builds a new repos array and passes it to git.change, and
 * submitting calls git.save. Rows are addressed by their position, because names and paths may be
 * empty or repeated. Depending on branchesOf, each row gets branch fields of its own, or one set
 * for the project stands above the list.
 */
import { Plus } from 'lucide-react';
import { useRef, useState, type ReactNode } from 'react';
import type { RepositoryEntry } from '#core/desktop/git.ts';
import { FailureNotice } from '#ui/loading/FailureNotice.tsx';
import { BranchFields } from './BranchFields.tsx';
import { RepositoryRow } from './RepositoryRow.tsx';
import { SaveLine } from './SaveLine.tsx';
import { useProjectGitConfig } from './useProjectGitConfig.ts';

interface ProjectGitFormProps {
  readonly projectId: string;
  /** Where base branch and remote are set: for each repository, with suggestions, or once for the project. */
  readonly branchesOf: 'repository' | 'project';
  /** How paths are written. */
  readonly children: ReactNode;
}

const PROJECT_HELP = {
  branch: 'Branch to create new branches from. Leave empty to auto-detect main/master.',
  remote: 'Git remote to use for push/pull. Leave empty to use global default.',
};

/** The repositories that belong to a project on this machine. Give it the project's id as its key, too. */
export function ProjectGitForm({ projectId, branchesOf, children }: ProjectGitFormProps) {
  const isDetailed = branchesOf === 'repository';
  // The second argument also decides whether branches and remotes are looked up and whether rows
  // can be marked as missing; with 'project' neither happens.
  const git = useProjectGitConfig(projectId, isDetailed);
  const { config, usualBranch, branches, remotes } = git;
  const { repos } = config;
  // Position of the row added last, which gets isNew and with it the focus. It would outlive a
  // change of project if the component were not mounted anew by its key.
  const [added, setAdded] = useState<number>();
  const addButton = useRef<HTMLButtonElement>(null);

  // The early returns stand below all hooks, since React needs the same hooks in the same order at
  // each render.
  if (git.isLoading) return <p className="text-ink-3">Loading...</p>;
  if (git.hasFailed) {
    // An empty form would take the stored repositories away with the next save.
    return <FailureNotice onRetry={git.reload}>The settings of this project could not be read.</FailureNotice>;
  }

  const add = () => {
    // With details the new row opens with its branch fields in view; otherwise spreading false
    // adds no keys at all.
    const blank: RepositoryEntry = { name: '', path: '', ...(isDetailed && { remote: '', showDetails: true }) };
    git.change({ repos: [...repos, blank] });
    // The old length is the position of the new row: with two repositories at 0 and 1, the blank
    // one lands at 2.
    setAdded(repos.length);
  };

  return (
    <form
      className="@container flex flex-col gap-4"
      onSubmit={(event) => {
        event.preventDefault();
        // SaveLine marks its button as busy but leaves it enabled, so a second click or the Enter
        // key can get here while a save still runs.
        if (!git.isSaving) void git.save();
      }}
    >
      {!isDetailed && <BranchFields value={config} onChange={git.change} help={PROJECT_HELP} />}
      <section aria-labelledby="git_repositories">
        <div className="mb-2 flex items-center justify-between">
          <h3 id="git_repositories" className="input-label m-0">
            Git Repositories
          </h3>
          <button ref={addButton} type="button" className="tlm-btn btn-secondary btn-sm" onClick={add}>
            <Plus className="tlm-i tlm-i-14" />
            Add Repo
          </button>
        </div>
        {repos.length === 0 && (
          <p className="text-ink-3">No repositories configured. This project will use global settings.</p>
        )}
        <ul>
          {repos.map((repository, at) => {
            // Copies the list with one entry replaced, and keeps the fields that are not in
            // changes: { name: 'api' } leaves the path as it was.
            const change = (changes: Partial<RepositoryEntry>) =>
              git.change({ repos: repos.with(at, { ...repository, ...changes }) });
            return (
              <RepositoryRow
                // Nothing else tells them apart, and all that a row shows is given to it.
                key={at}
                repository={repository}
                isNew={at === added}
                isMissing={git.isMissing(repository)}
                isRepeated={git.isRepeated(repository)}
                onChange={change}
                onRemove={() => {
                  // Later rows move up: removing position 1 of a, b and c leaves c at 1.
                  git.change({ repos: repos.toSpliced(at, 1) });
                  // Positions have shifted, so the old one no longer points to the row that was
                  // added.
                  setAdded(undefined);
                  // The pressed button disappears with its row, so the focus needs a place that
                  // remains.
                  addButton.current?.focus();
                }}
                details={
                  isDetailed && (
                    <BranchFields
                      value={repository}
                      onChange={change}
                      usualBranch={usualBranch}
                      branches={branches}
                      remotes={remotes}
                    />
                  )
                }
              />
            );
          })}
        </ul>
      </section>
      <div className="rounded-control bg-fill px-4 py-3 text-12 text-ink-2">{children}</div>
      <SaveLine label="Save Project Settings" isSaving={git.isSaving} isUnsaved={git.isUnsaved} isSecond />
    </form>
  );
}
