/*
 * Lets somebody pick one QuickBooks account or none, and hands the choice on as id and name,
 * keeping no state of its own.
 */
import type { ExpenseMappings, QuickBooksAccount } from '#core/records/accounting.ts';
import { SelectInput } from '#ui/forms/SelectInput.tsx';
import type { MappedKind } from './mappedKinds.ts';

type Account = NonNullable<ExpenseMappings[MappedKind]>;

interface AccountSelectProps {
  readonly label: string;
  readonly accounts: readonly QuickBooksAccount[];
  readonly value: Account | null | undefined;
  readonly isDisabled: boolean;
  readonly onChange: (account: Account | null) => void;
}

export function AccountSelect({ label, accounts, value, isDisabled, onChange }: AccountSelectProps) {
  // A chosen account can be missing from the list, for instance when the list failed to load and
  // is empty. It then gets an option of its own, without which the select couldn't show it.
  const isUnlisted = value && !accounts.some(({ id }) => id === value.id);
  const choose = (id: string) => {
    // "Not mapped" finds no account and so becomes null, which is a choice too.
    const found = accounts.find((account) => account.id === id);
    onChange(found ? { id: found.id, name: found.name } : null);
  };
  return (
    <SelectInput
      size="sm"
      aria-label={label}
      value={value?.id ?? ''}
      disabled={isDisabled}
      onChange={(event) => choose(event.target.value)}
    >
      <option value="">— Not mapped —</option>
      {isUnlisted && <option value={value.id}>{value.name}</option>}
      {accounts.map(({ id, name, fully_qualified_name, type }) => (
        <option key={id} value={id}>
          {fully_qualified_name || name} ({type})
        </option>
      ))}
    </SelectInput>
  );
}
