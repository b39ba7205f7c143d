/*
 * Renders the inputs for a base branch and a remote from one list of field descriptions. It keeps
 * no values itself: the parent passes them in and gets each edit back through onChange. Known
 * branches and remotes are mere suggestions, so other names can be typed.
 */
import { useId } from 'react';
import type { RepositoryEntry } from '#core/desktop/git.ts';
import { InputLabel } from '#ui/forms/InputLabel.tsx';
import { TextInput } from '#ui/forms/TextInput.tsx';

type Branches = Pick<RepositoryEntry, 'baseBranch' | 'remote'>;

interface BranchFieldsProps {
  readonly value: Branches;
  /**
   * Gets only the edited field, such as { remote: 'origin' }, so the parent has to merge it into
   * its value or the other field is lost. A cleared input arrives as an empty string, not as
   * undefined.
   */
  readonly onChange: (changes: Branches) => void;
  /** Proposed where no branch is entered. */
  readonly usualBranch?: string;
  readonly branches?: readonly string[];
  readonly remotes?: readonly string[];
  readonly help?: { readonly branch: string; readonly remote: string };
}

/** Where new branches begin, and where they are sent. */
export function BranchFields({
  value,
  onChange,
  usualBranch = 'main',
  branches = [],
  remotes = [],
  help,
}: BranchFieldsProps) {
  // Keeps the ids apart when several of these forms are on one page, so each label, note and list
  // finds its own input.
  const id = useId();
  // `as const` keeps the names as literal types, which lets `value[name]` below be type-checked.
  const fields = [
    {
      name: 'baseBranch',
      label: 'Base Branch',
      placeholder: `${usualBranch} (auto-detect if empty)`,
      options: branches,
      note: help?.branch,
    },
    {
      name: 'remote',
      label: 'Remote',
      placeholder: 'origin (default if empty)',
      options: remotes,
      note: help?.remote,
    },
  ] as const;
  return (
    <div className="grid gap-3 @md:grid-cols-2">
      {fields.map(({ name, label, placeholder, options, note }) => (
        <div key={name}>
          <InputLabel htmlFor={`${id}${name}`} value={label} />
          <TextInput
            id={`${id}${name}`}
            aria-describedby={note && `${id}${name}_note`}
            list={`${id}${name}_options`}
            placeholder={placeholder}
            spellCheck={false}
            value={value[name] ?? ''}
            onChange={(event) => onChange({ [name]: event.target.value })}
          />
          <datalist id={`${id}${name}_options`}>
            {options.map((option) => (
              <option key={option}>{option}</option>
            ))}
          </datalist>
          {note && (
            <p id={`${id}${name}_note`} className="mt-1 text-12 text-ink-3">
              {note}
            </p>
          )}
        </div>
      ))}
    </div>
  );
}
