import { Star, UserPlus } from 'lucide-react';
import { ContractRate } from '#components/contracts/list/ContractRate.tsx';
import { ContractTypeBadge } from '#components/contracts/list/ContractTypeBadge.tsx';
import { CLIENT_STATUS_TAGS } from '#core/clients/clientStatusTags.ts';
import { DEFAULT_CLIENT_COLOR } from '#core/lib/colors.ts';
import type { Dayjs } from '#core/lib/time.ts';
import type { Client } from '#core/records/client.ts';
import { IconButton } from '#ui/forms/IconButton.tsx';
import type { Column } from '#ui/lists/column.ts';
import type { ClientRow } from './clientRows.ts';
import { CLIENT_WIDTHS } from './clientWidths.ts';
import { ContractUse } from './ContractUse.tsx';

interface Month {
  /** Whether its contracts are there. */
  readonly isKnown: boolean;
  /** The day on which their usage was counted, if that wasn't today. */
  readonly countedOn: Dayjs | undefined;
}

export const clientColumns = (
  { isKnown, countedOn }: Month,
  onInvite: (client: Client) => void,
): readonly Column<ClientRow>[] => [
  {
    head: 'Client',
    ...CLIENT_WIDTHS.name,
    onPhone: 'title',
    cell: ({ client, isFirst, billsTo }, open) => isFirst && <ClientName {...{ client, billsTo, open }} />,
  },
  {
    head: 'Contract',
    ...CLIENT_WIDTHS.contract,
    onPhone: 'whole',
    cell: ({ contract, project }) =>
      contract ? (
        <span className="flex items-center gap-2">
          <ContractTypeBadge type={contract.type} />
          {contract.is_default && (
            <Star role="img" aria-label="Default" className="tlm-i tlm-i-14 flex-none fill-warning text-warning-ink" />
          )}
          {project && (
            <span className="truncate text-11 font-semibold tracking-wide text-ink-2 uppercase" title={project.name}>
              {project.acronym ?? project.name}
            </span>
          )}
          <span className="ml-auto flex-none">
            <ContractRate contract={contract} />
          </span>
        </span>
      ) : (
        isKnown && <span className="text-ink-3">No contracts — click to edit</span>
      ),
  },
  {
    head: 'Usage',
    ...CLIENT_WIDTHS.usage,
    onPhone: 'whole',
    cell: ({ contract }) => contract && <ContractUse contract={contract} countedOn={countedOn} />,
  },
  {
    head: <span className="sr-only">Guests</span>,
    ...CLIENT_WIDTHS.guests,
    kind: 'controls',
    onPhone: 'key',
    cell: ({ client, isFirst }) =>
      isFirst && (
        <IconButton
          Icon={UserPlus}
          label="Invite Guest"
          subject={client.name}
          className="btn-sm text-ink-3 max-md:-my-2" // on phones it stands beside the name, and makes its line no higher
          onClick={() => onInvite(client)}
        />
      ),
  },
];

interface ClientNameProps extends Pick<ClientRow, 'client' | 'billsTo'> {
  readonly open: () => void;
}

function ClientName({ client: { name, color, status }, billsTo, open }: ClientNameProps) {
  const tag = CLIENT_STATUS_TAGS[status];
  return (
    <span data-client className="flex min-w-0 items-center gap-2.5 text-14">
      <span className="tlm-dot size-2.5! flex-none" style={{ color: color || DEFAULT_CLIENT_COLOR }} />
      <span className="flex min-w-0 flex-wrap items-center gap-x-2.5">
        <button
          type="button"
          className="truncate text-left font-semibold"
          title={billsTo ? `${name} → bills to ${billsTo}` : name}
          onClick={open}
        >
          {name}
        </button>
        {tag && <span className={`tlm-badge flex-none ${tag.badge}`}>{tag.label}</span>}
      </span>
    </span>
  );
}
