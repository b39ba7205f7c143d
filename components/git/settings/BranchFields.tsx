import { useId } from 'react';
import type { RepositoryEntry } from '#core/desktop/git.ts';
import { InputLabel } from '#ui/forms/InputLabel.tsx';
import { TextInput } from '#ui/forms/TextInput.tsx';

type Branches = Pick<RepositoryEntry, 'baseBranch' | 'remote'>;

interface BranchFieldsProps {
  readonly value: Branches;
  readonly onChange: (changes: Branches) => void;
  /** Stands in for a branch that nobody has entered yet. */
  readonly usualBranch?: string;
  readonly branches?: readonly string[];
  readonly remotes?: readonly string[];
  readonly help?: { readonly branch: string; readonly remote: string };
}

/** Where new branches begin, and where they are sent. */
export function BranchFields({ value, onChange, usualBranch, branches = [], remotes = [], help }: BranchFieldsProps) {
  const id = useId();
  const isProposed = value.baseBranch === undefined && usualBranch !== undefined;
  const fields = [
    {
      name: 'baseBranch',
      label: 'Base Branch',
      placeholder: 'main (auto-detect if empty)',
      text: value.baseBranch ?? usualBranch,
      options: branches,
      note: isProposed ? 'Found in your repositories. Saved unless you change it.' : help?.branch,
    },
    {
      name: 'remote',
      label: 'Remote',
      placeholder: 'origin (default if empty)',
      text: value.remote,
      options: remotes,
      note: help?.remote,
    },
  ] as const;
  return (
    <div className="grid gap-3 @md:grid-cols-2">
      {fields.map(({ name, label, placeholder, text, options, note }) => (
        <div key={name}>
          <InputLabel htmlFor={`${id}${name}`} value={label} />
          <TextInput
            id={`${id}${name}`}
            aria-describedby={note && `${id}${name}_note`}
            list={`${id}${name}_options`}
            placeholder={placeholder}
            spellCheck={false}
            className={name === 'baseBranch' && isProposed ? 'font-normal text-ink-3 italic' : ''}
            value={text ?? ''}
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
