import { PackagePlus, Pencil, Star, Trash2 } from 'lucide-react';
import type { Contract } from '#core/records/contract.ts';
import { IconButton } from '#ui/forms/IconButton.tsx';
import { ownerOf } from '../contractOwner.ts';

/** What a contract of a list gets. */
export interface ListedContractProps extends ContractActionsProps {
  /** Its form is open beside the list. */
  readonly isEdited: boolean;
}

export interface ContractActionsProps extends ContractSteps {
  readonly contract: Contract;
}

/** What can be done to a contract: what has no handler isn't offered. */
export interface ContractSteps {
  readonly onEdit?: (contract: Contract) => void;
  readonly onDelete?: (contract: Contract) => void;
  readonly onSetDefault?: (contract: Contract) => void;
  /** Rows alone offer it. */
  readonly onSaveAsOffering?: (contract: Contract) => void;
  /** They come from the client of the project in view, which can only do without them. */
  readonly inherited?: boolean;
  readonly onToggleExclude?: (id: Contract['id'], isExcluded: boolean) => void;
}

/** What can be done to a contract, which is nothing to one without its owner. Nothing here asks before it is done. */
export function ContractActions({
  contract,
  onEdit,
  onDelete,
  onSetDefault,
  onSaveAsOffering,
  inherited = false,
  onToggleExclude,
}: ContractActionsProps) {
  const { id, name, excluded = false, is_default, offering_id } = contract;
  if (inherited) {
    if (!onToggleExclude) return null;
    const action = excluded ? 'Include' : 'Exclude';
    return (
      <button
        type="button"
        className="tlm-btn btn-ghost btn-sm -mr-2 flex-none"
        title={excluded ? 'Include in this project' : 'Exclude from this project'}
        aria-label={name ? `${action}: ${name}` : undefined}
        onClick={() => onToggleExclude(id, !excluded)}
      >
        {action}
      </button>
    );
  }
  if (!ownerOf(contract)) return null;
  const canBeDefault = onSetDefault && !is_default;
  const canBeOffering = onSaveAsOffering && !offering_id;
  if (!canBeDefault && !onEdit && !canBeOffering && !onDelete) return null;
  return (
    <span className="-mr-1.5 flex flex-none">
      {canBeDefault && (
        <IconButton Icon={Star} label="Set as default" subject={name} onClick={() => onSetDefault(contract)} />
      )}
      {onEdit && <IconButton Icon={Pencil} label="Edit contract" subject={name} onClick={() => onEdit(contract)} />}
      {canBeOffering && (
        <IconButton
          Icon={PackagePlus}
          label="Save as an offering so you can sell it again"
          subject={name}
          onClick={() => onSaveAsOffering(contract)}
        />
      )}
      {onDelete && (
        <IconButton Icon={Trash2} label="Delete contract" subject={name} onClick={() => onDelete(contract)} />
      )}
    </span>
  );
}
