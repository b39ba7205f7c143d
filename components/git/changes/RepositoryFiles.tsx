/*
 * Shows one repository with its state, its notices and a list of changed files that can be opened.
 * Each file row offers the four actions and reports a click through onChoose with the file's path.
 * The chosen action isn't kept here: it comes back in `repository`, and the pressed button and the
 * notice about secrets follow from it. Only whether the list is open is state of its own.
 */
import { type ReactNode, useId, useMemo, useState } from 'react';
import { withoutDirectionMarks } from '#core/lib/withoutDirectionMarks.ts';
import { useWindowWidth } from '#ui/hooks/useWindowWidth.ts';
import { LongList } from '#ui/lists/LongList.tsx';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { canCommit, type ChosenFile, type ChosenRepository, type FileAction, isNewSecret } from './changedFiles.ts';
import { nameFiles } from './nameFiles.ts';

/**
 * The keys are the values given to onChoose, so they have to be file actions; the cast in FileRow
 * relies on it. Their order is that of the buttons.
 */
const ACTIONS = { commit: 'Commit', ignore: 'Ignore', stash: 'Stash', discard: 'Discard' } as const;

/**
 * A failed read wins over the number of files, so a repository that couldn't be read never looks
 * clean for having an empty list.
 */
const INKS = { unread: 'text-danger-ink', changed: 'text-warning-ink', clean: 'text-success-ink' } as const;

/** All of them stand in the list. */
const MOST_SECRETS = 10;

interface RepositoryFilesProps {
  readonly repository: ChosenRepository;
  /** Says where its commit goes, where that is not the same for all. */
  readonly target?: ReactNode;
  /**
   * Turns off all four actions in each row, while the list can still be opened and read.
   */
  readonly isDisabled: boolean;
  /**
   * Gets the path as the repository has it, not the cleaned name on show.
   */
  readonly onChoose: (path: string, action: FileAction) => void;
}

/** A repository of the project, and what is to become of each of its changed files. */
export function RepositoryFiles({ repository, target, isDisabled, onChoose }: RepositoryFilesProps) {
  const { name, files, readError } = repository;
  // Closed at first, and the rows are built only while it is open.
  const [isOpen, setIsOpen] = useState(false);
  const listId = useId();
  // Has to agree with the max-sm classes of FileRow, which apply below the same 640 pixels: there
  // the buttons wrap under the name, and a row needs a height of 64 instead of 36.
  const isNarrow = useWindowWidth() < 640;
  // A file leaves this notice as soon as another action is chosen for it, since the text says that
  // it isn't committed.
  const secrets = files.filter((file) => file.action === 'ignore' && isNewSecret(file)).map(({ path }) => path);
  // The path serves as the id of a row. The array is built anew when `files` changes, but not when
  // the list is merely opened or closed.
  const items = useMemo(() => files.map((file) => ({ id: file.path, file })), [files]);
  return (
    <li className="py-1">
      <div className="flex h-8 items-center gap-2">
        <span aria-hidden="true" className={INKS[readError ? 'unread' : files.length > 0 ? 'changed' : 'clean']}>
          ●
        </span>
        <span className="truncate font-medium" title={name}>
          {name}
        </span>
        {files.length > 0 && <span className="tlm-count is-neutral">{files.length}</span>}
        <span className="tlm-badge badge-plain">configured</span>
        {files.length > 0 && (
          <button
            type="button"
            className="tlm-btn btn-ghost btn-sm ml-auto"
            aria-label={`Files of ${name}`}
            aria-expanded={isOpen}
            aria-controls={listId}
            onClick={() => setIsOpen(!isOpen)}
          >
            {isOpen ? '▼' : '▶'} Files
          </button>
        )}
      </div>
      {target && <div className="ml-5 text-12">{target}</div>}
      {secrets.length > 0 && (
        <p className="ml-5 text-12 text-warning-ink wrap-anywhere">
          Not committed, because {secrets.length > 1 ? 'they' : 'it'} may hold secrets:{' '}
          {nameFiles(secrets, MOST_SECRETS)}
        </p>
      )}
      {readError && (
        <p className="ml-5 text-12 text-danger-ink wrap-anywhere">Couldn't read what has changed. {readError}</p>
      )}
      <div id={listId}>
        {isOpen && (
          <LongList label={`Changed files of ${name}`} items={items} rowHeight={isNarrow ? 64 : 36} maxHeight={252}>
            {({ file }) => (
              <FileRow file={file} canCommit={canCommit(repository)} isDisabled={isDisabled} onChoose={onChoose} />
            )}
          </LongList>
        )}
      </div>
    </li>
  );
}

interface FileRowProps extends Pick<RepositoryFilesProps, 'isDisabled' | 'onChoose'> {
  readonly file: ChosenFile;
  /**
   * Worked out once for the whole repository. In FileRow it hides the imported function of the
   * same name. When false, only the commit button is off; the other actions stay open.
   */
  readonly canCommit: boolean;
}

function FileRow({ file: { path, status, action }, canCommit, isDisabled, onChoose }: FileRowProps) {
  // For showing and labels only; a click passes on the untouched path, so that the choice reaches
  // the right file.
  const name = withoutDirectionMarks(path);
  return (
    <div className="flex h-full items-center gap-2 pr-1 max-sm:flex-wrap max-sm:content-center max-sm:gap-y-1">
      <span className="w-4 shrink-0 text-center text-12 font-medium text-ink-3">{status}</span>
      {/* Cut at its beginning: the end tells files apart. */}
      <span dir="rtl" className="min-w-0 flex-1 truncate text-left text-12 max-sm:basis-4/5" title={name}>
        <bdi dir="ltr">{name}</bdi>
      </span>
      <div role="group" aria-label={name} className="tlm-segments shrink-0 max-sm:ml-6">
        {Object.entries(ACTIONS).map(([key, label]) => (
          <HoverTooltip key={key} text={`Set action to ${label}`} className="flex">
            <button
              type="button"
              className="tlm-segment h-6 px-2 disabled:opacity-50"
              aria-pressed={action === key}
              disabled={isDisabled || (key === 'commit' && !canCommit)}
              onClick={() => onChoose(path, key as FileAction)}
            >
              {label}
            </button>
          </HoverTooltip>
        ))}
      </div>
    </div>
  );
}
