import type { LucideIcon } from 'lucide-react';
import { type FormEvent, useState } from 'react';
import type { Unanswered } from '#core/api/createOnce.ts';
import { placeOf } from '#core/session/unsentKinds.ts';
import { TextInput } from '#ui/forms/TextInput.tsx';
import { useDraft } from '#ui/hooks/useDraft.ts';
import { Spinner } from '#ui/loading/Spinner.tsx';

interface NewNameFormProps {
  /** What gets the name. */
  readonly of: 'sequence' | 'form';
  readonly label: string;
  readonly placeholder: string;
  readonly Icon?: LucideIcon;
  readonly buttonLabel: string;
  /** Resolves to whether something of that name was made; if not, the name stays, also after the page has ended. */
  readonly create: (name: string, unanswered: Unanswered<string>) => Promise<boolean>;
  readonly className?: string;
}

/** Makes something that needs no more than a name. */
export function NewNameForm({ of, label, placeholder, Icon, buttonLabel, create, className = '' }: NewNameFormProps) {
  const { draft: name = '', type, end, endSaved, sent } = useDraft(placeOf('newName', of));
  const [isCreating, setIsCreating] = useState(false);

  async function submit(event: FormEvent) {
    event.preventDefault();
    if (isCreating) return;
    setIsCreating(true);
    const isMade = await create(name.trim(), sent).finally(() => setIsCreating(false));
    if (isMade) endSaved(name);
  }

  return (
    <form className={`flex gap-2 ${className}`} onSubmit={(event) => void submit(event)}>
      <TextInput
        size="sm"
        className="min-w-0 max-w-90 flex-[1_1_240px]"
        aria-label={label}
        placeholder={placeholder}
        value={name}
        onChange={({ target }) => (target.value || sent.now() ? type(target.value) : end())}
      />
      <button
        type="submit"
        className="tlm-btn btn-secondary"
        aria-busy={isCreating}
        aria-disabled={isCreating}
        onClick={(event) => event.detail > 1 && event.preventDefault()} // the field is empty again by then
      >
        {isCreating ? <Spinner /> : Icon && <Icon className="tlm-i" />}
        {buttonLabel}
      </button>
    </form>
  );
}
