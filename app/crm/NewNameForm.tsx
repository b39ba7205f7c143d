import type { LucideIcon } from 'lucide-react';
import { type FormEvent, useState } from 'react';
import { TextInput } from '#ui/forms/TextInput.tsx';
import { useUnsavedChangesGuard } from '#ui/hooks/useUnsavedChangesGuard.ts';
import { Spinner } from '#ui/loading/Spinner.tsx';

interface NewNameFormProps {
  readonly label: string;
  readonly placeholder: string;
  readonly Icon?: LucideIcon;
  readonly buttonLabel: string;
  /** Resolves to whether something of that name was made; if not, the name stays. */
  readonly create: (name: string) => Promise<boolean>;
  readonly className?: string;
}

/** Makes something that needs no more than a name. */
export function NewNameForm({ label, placeholder, Icon, buttonLabel, create, className = '' }: NewNameFormProps) {
  const [name, setName] = useState('');
  const [isCreating, setIsCreating] = useState(false);
  useUnsavedChangesGuard(name.trim() !== '');

  async function submit(event: FormEvent) {
    event.preventDefault();
    if (isCreating) return;
    setIsCreating(true);
    const isMade = await create(name.trim()).finally(() => setIsCreating(false));
    if (isMade) setName((now) => (now === name ? '' : now));
  }

  return (
    <form className={`flex gap-2 ${className}`} onSubmit={(event) => void submit(event)}>
      <TextInput
        size="sm"
        className="min-w-0 max-w-90 flex-[1_1_240px]"
        aria-label={label}
        placeholder={placeholder}
        value={name}
        onChange={(event) => setName(event.target.value)}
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
