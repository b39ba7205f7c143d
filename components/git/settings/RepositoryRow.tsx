/*
 * Shows one repository as a list item with fields for its name and path, and keeps no state of its
 * own. Values come from the entry, and edits go up through onChange; even whether the details are
 * open is a field of that entry. The parent also decides on the two warnings, which are tied to
 * their inputs by id so that assistive technology reads them with the field.
 */
import { Settings, X } from 'lucide-react';
import { useId, type ReactNode } from 'react';
import type { RepositoryEntry } from '#core/desktop/git.ts';
import { repositoryName } from '#core/desktop/repositoryName.ts';
import { TextInput } from '#ui/forms/TextInput.tsx';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';

/**
 * Without details, neither the button that toggles them nor the fields are rendered, even if the
 * entry says showDetails.
 */
interface RepositoryRowProps {
  readonly repository: RepositoryEntry;
  /**
   * Receives just the fields that differ, so the parent has to merge them into the entry: typing a
   * name sends { name } without the path.
   */
  readonly onChange: (changes: Partial<RepositoryEntry>) => void;
  readonly onRemove: () => void;
  /** Its branch and remote, which a button shows and hides; without them there is no such button. */
  readonly details?: ReactNode;
  /** It was added just now. */
  readonly isNew: boolean;
  /** Its folder holds no repository. */
  readonly isMissing: boolean;
  /** Another one has the same name. */
  readonly isRepeated: boolean;
}

/** The name and the folder of a repository. */
export function RepositoryRow({
  repository,
  onChange,
  onRemove,
  details,
  isNew,
  isMissing,
  isRepeated,
}: RepositoryRowProps) {
  // Several rows stand on one page, so fixed ids would clash. The inputs refer to these ids only
  // while the message is rendered.
  const readError = useId();
  const nameError = useId();
  // An entry that lacks the flag counts as closed, so the first click on the button sends true.
  const { name, path, showDetails = false } = repository;
  // Gives the labels something to say while the name is empty: "Remove the new repository" rather
  // than "Remove" alone, and "Remove api" once the name is api.
  const title = name || 'the new repository';
  // The inner grid puts name and path side by side, two parts to three, by the width of the
  // nearest container and not of the window. ProjectGitForm makes its form that container.
  return (
    <li className="flex flex-col gap-3 border-t border-line py-3 first:border-t-0 first:pt-0">
      <div className="flex items-center gap-2">
        <div className="grid flex-1 gap-2 @md:grid-cols-[2fr_3fr]">
          <TextInput
            aria-label="Repository name"
            aria-invalid={isRepeated}
            aria-describedby={isRepeated ? nameError : undefined}
            placeholder="Repo name (e.g., tallowmere-react)"
            spellCheck={false}
            isFocused={isNew}
            value={name}
            onChange={(event) => onChange({ name: event.target.value })}
          />
          <TextInput
            aria-label={`Path of ${title}`}
            aria-describedby={isMissing ? readError : undefined}
            placeholder="Path (e.g., ~/Sites/tallowmere/tallowmere-react)"
            spellCheck={false}
            value={path}
            onChange={(event) => onChange({ path: event.target.value })}
          />
        </div>
        {details && (
          <HoverTooltip text="Configure base branch and remote">
            <button
              type="button"
              className="tlm-btn btn-ghost btn-icon"
              aria-label={`Configure base branch and remote of ${title}`}
              aria-expanded={showDetails}
              onClick={() => onChange({ showDetails: !showDetails })}
            >
              <Settings className="tlm-i" />
            </button>
          </HoverTooltip>
        )}
        <button type="button" className="tlm-btn btn-ghost btn-icon" aria-label={`Remove ${title}`} onClick={onRemove}>
          <X className="tlm-i" />
        </button>
      </div>
      {isRepeated && (
        <p id={nameError} className="-mt-2 text-12 text-danger-ink">
          Another repository is called "{repositoryName(repository)}", too.
        </p>
      )}
      {isMissing && (
        <p id={readError} className="-mt-2 text-12 text-danger-ink">
          There is no git repository at this path.
        </p>
      )}
      {showDetails && details}
    </li>
  );
}
