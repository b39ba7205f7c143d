import type { Ref } from 'react';
import type { ContractSteps } from '#components/contracts/list/ContractActions.tsx';
import { ContractRow } from '#components/contracts/list/ContractRow.tsx';
import type { Dayjs } from '#core/lib/time.ts';
import type { Contract } from '#core/records/contract.ts';

interface ContractMonthCardProps extends ContractSteps {
  readonly contract: Contract;
  /** The day on which its usage was counted, if that wasn't today. */
  readonly countedOn: Dayjs | undefined;
  /** Of the place for its form, while it is edited. */
  readonly formPlace: Ref<HTMLDivElement> | undefined;
}

/** A contract of the month, with whose it is. Its form opens below it. */
export function ContractMonthCard({ formPlace, ...listed }: ContractMonthCardProps) {
  return (
    <>
      <ContractRow {...listed} isEdited={formPlace !== undefined} owner={<Owner {...listed.contract} />} />
      {formPlace && <div ref={formPlace} className="my-2" />}
    </>
  );
}

function Owner({ client_name, client_color, project_name, project_acronym }: Contract) {
  const project = project_name && ` › ${project_acronym ? `${project_acronym} — ` : ''}${project_name}`;
  const text = `${client_name || '(No client)'}${project || ''}`;
  return (
    <span className="flex min-w-0 items-center gap-1.5 text-11 text-ink-3">
      {client_color && <span className="tlm-dot size-1.5" style={{ color: client_color }} />}
      <span className="truncate" title={text}>
        {text}
      </span>
    </span>
  );
}
