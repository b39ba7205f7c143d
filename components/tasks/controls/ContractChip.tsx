import { Star } from 'lucide-react';
import { useRef, useState } from 'react';
import { contractTypeBadge } from '#core/contracts/contractTypes.ts';
import { sameId } from '#core/lib/sameId.ts';
import type { Contract, ContractType } from '#core/records/contract.ts';
import type { Project } from '#core/records/project.ts';
import type { Task } from '#core/records/task.ts';
import { rowLabel } from '#ui/lists/rowLabel.ts';
import { Dropdown } from '#ui/overlay/Dropdown.tsx';
import { Menu } from '#ui/overlay/Menu.tsx';
import { useChangeTask } from '../changes/useChangeTask.ts';
import { useKnownContracts } from './useKnownContracts.ts';

const LETTERS: Partial<Record<ContractType, string>> = {
  hourly: 'H',
  retainer: 'R',
  milestone: 'M',
  fixed_price: 'FP',
};

interface ContractChipProps {
  readonly task: Pick<Task, 'id' | 'title' | 'project_id' | 'project_contract_id' | 'deleted_at'>;
  readonly project?: Partial<Pick<Project, 'active_contracts'>> | null;
}

/** The contract that was chosen for a task, where its project has others to choose from. */
export function ContractChip({ task, project }: ContractChipProps) {
  const changeTask = useChangeTask();
  const [isOpen, setIsOpen] = useState(false);
  const trigger = useRef<HTMLButtonElement>(null);
  const contracts = useKnownContracts(task.project_id, project);
  const current = contracts.find(({ id }) => sameId(id, task.project_contract_id));
  if (!current || contracts.length < 2) return null;

  const choose = (id: Contract['id'] | null) => {
    setIsOpen(false);
    if (id !== current.id) void changeTask(task.id, { project_contract_id: id });
  };
  return (
    <>
      <button
        ref={trigger}
        type="button"
        className={`tlm-badge tlm-target max-w-40 ${contractTypeBadge(current.type)}`}
        aria-label={rowLabel(`Contract: ${current.name}`, task.title)}
        aria-haspopup="menu"
        aria-expanded={isOpen}
        disabled={Boolean(task.deleted_at)}
        onClick={() => setIsOpen(!isOpen)}
      >
        <span className="truncate">{current.name}</span>
      </button>
      <Dropdown isOpen={isOpen} trigger={trigger} onClose={() => setIsOpen(false)}>
        <Menu label="Contract">
          {contracts.map(({ id, name, type, is_default }) => (
            <button
              key={id}
              type="button"
              role="menuitemradio"
              aria-checked={id === current.id}
              className={`tlm-menu-item ${id === current.id ? 'is-current' : ''}`}
              onClick={() => choose(id)}
            >
              {LETTERS[type] && (
                <span aria-hidden className={`tlm-badge min-w-6 justify-center ${contractTypeBadge(type)}`}>
                  {LETTERS[type]}
                </span>
              )}
              <span className="min-w-0 flex-1 truncate">{name}</span>
              {is_default && <Star role="img" aria-label="Default" className="tlm-i tlm-i-14 fill-current" />}
            </button>
          ))}
          <hr />
          <button
            type="button"
            role="menuitemradio"
            aria-checked={false}
            className="tlm-menu-item"
            onClick={() => choose(null)}
          >
            Default
          </button>
        </Menu>
      </Dropdown>
    </>
  );
}
