import { useId, useState } from 'react';
import { explained } from '#core/api/explained.ts';
import type { ApiKey } from '#core/records/settings.ts';
import { InputLabel } from '#ui/forms/InputLabel.tsx';
import { TextInput } from '#ui/forms/TextInput.tsx';
import { useKeptField } from '#ui/forms/useKeptField.ts';
import { useSignalUntilLeft } from '#ui/hooks/useSignalUntilLeft.ts';
import { useUnsavedChangesGuard } from '#ui/hooks/useUnsavedChangesGuard.ts';
import { Spinner } from '#ui/loading/Spinner.tsx';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastError, toastWarning } from '#ui/toasts/toasts.ts';
import { IssuedKey } from './IssuedKey.tsx';
import { LostKey } from './LostKey.tsx';
import { makeApiKeys } from './makeApiKeys.ts';

interface NewApiKeyProps {
  /** Those that the person has. */
  readonly keys: readonly ApiKey[];
  readonly onChanged: () => Promise<void>;
}

const LOSS = {
  title: "You haven't copied the new key.",
  message: 'Nobody can see it again. Without a copy it is of no use, and you have to revoke it.',
  confirmLabel: 'Go on without it',
  cancelLabel: 'Back to the key',
};

/** Issues a key, and shows it until the person has it. It is kept nowhere else. */
export function NewApiKey({ keys, onChanged }: NewApiKeyProps) {
  const id = useId();
  const signalUntilLeft = useSignalUntilLeft();
  const [make] = useState(makeApiKeys);
  const label = useKeptField('New key label', '');
  const [isCreating, setIsCreating] = useState(false);
  const [issued, setIssued] = useState<{ readonly token: string; readonly isCopied: boolean }>();
  const [lostIds, setLostIds] = useState<readonly ApiKey['id'][]>([]);
  const name = label.text.trim();
  const isUncopied = issued?.isCopied === false;
  const guardKey = useUnsavedChangesGuard(isUncopied, LOSS);
  useUnsavedChangesGuard(name !== '' && !isUncopied, undefined, false, label.forget); // of two questions only one is asked

  const create = async () => {
    const left = signalUntilLeft();
    setIsCreating(true);
    const { token, lost, failure } = await make(name);
    setIsCreating(false);
    if (failure) toastFailure(explained(failure), 'Failed to create API key');
    else if (left.aborted) {
      toastWarning(
        `"${name}" was created after you had left, so nobody has its key. Revoke it in Settings → Security.`,
      );
    }
    setLostIds((ids) => [...ids, ...lost]);
    if (token) {
      setIssued({ token, isCopied: false });
      label.forget();
    }
    if (!failure || lost.length > 0) void onChanged();
  };

  return (
    <>
      {issued && (
        <IssuedKey
          key={issued.token}
          token={issued.token}
          onCopied={() => setIssued({ ...issued, isCopied: true })}
          onDismiss={() => guardKey(() => setIssued(undefined))}
        />
      )}
      {keys
        .filter((key) => lostIds.includes(key.id))
        .map((key) => (
          <LostKey key={key.id} apiKey={key} onChanged={onChanged} />
        ))}
      <form
        noValidate
        onSubmit={(event) => {
          event.preventDefault();
          if (isCreating) return;
          if (name) guardKey(() => void create());
          else toastError('Name is required');
        }}
      >
        <InputLabel htmlFor={id}>New key label</InputLabel>
        <div className="flex flex-wrap items-center gap-2">
          <TextInput
            id={id}
            className="min-w-0 flex-1 basis-60"
            autoComplete="off"
            maxLength={80}
            placeholder="e.g. CLI bot, GitHub Actions, mobile pairing"
            readOnly={isCreating} // keeps the focus
            value={label.text}
            onChange={({ target }) => label.type(target.value)}
          />
          <button
            type="submit"
            className="tlm-btn btn-secondary"
            aria-busy={isCreating}
            aria-disabled={isCreating || !name}
          >
            {isCreating && <Spinner size="sm" />}
            {isCreating ? 'Creating…' : 'Create key'}
          </button>
        </div>
      </form>
    </>
  );
}
