/*
 * Builds the columns from which DataTable draws the table of all contracts. Each cell gets a whole
 * row and picks what it needs; flags on the row say whether client and project are to be named in
 * it. The steps and the day of counting are held by the cells themselves, so a change of either
 * needs a new list of columns.
 */
import { ContractActions, type ContractSteps } from '#components/contracts/list/ContractActions.tsx';
import { ContractAmount } from '#components/contracts/list/ContractAmount.tsx';
import { ContractName } from '#components/contracts/list/ContractName.tsx';
import { ContractRate } from '#components/contracts/list/ContractRate.tsx';
import { ContractTypeBadge } from '#components/contracts/list/ContractTypeBadge.tsx';
import { SignedContract } from '#components/contracts/list/SignedContract.tsx';
import type { ContractTableRow } from '#core/contracts/flattenContractGroups.ts';
import { DEFAULT_CLIENT_COLOR } from '#core/lib/colors.ts';
import type { Dayjs } from '#core/lib/time.ts';
import type { Contract } from '#core/records/contract.ts';
import type { Column } from '#ui/lists/column.ts';
import { ContractProgress } from './ContractProgress.tsx';

/** The columns of the table of all contracts. */
export function contractColumns(
  steps: ContractSteps,
  countedOn: Dayjs | undefined,
): readonly Column<ContractTableRow>[] {
  return [
    {
      head: 'Client',
      width: 200,
      // The default colour steps in for null and undefined only; an empty text would be kept as
      // the colour.
      cell: ({ client: { name, color }, showClient }) =>
        showClient && (
          <span className="flex min-w-0 items-center gap-1.5 text-13 font-medium">
            <span className="tlm-dot" style={{ color: color ?? DEFAULT_CLIENT_COLOR }} />
            <span className="truncate" title={name}>
              {name}
            </span>
          </span>
        ),
    },
    {
      head: 'Project',
      width: 84,
      // Stays blank for a row without a project, even where showProject is set. The title holds
      // the full name, since the cell may show just the acronym or cut a long name.
      cell: ({ project, showProject }) =>
        showProject &&
        project && (
          <span
            className="block truncate text-11 font-semibold tracking-wide text-ink-2 uppercase"
            title={project.name}
          >
            {project.acronym ?? project.name}
          </span>
        ),
    },
    {
      head: 'Contract',
      width: 600,
      onPhone: 'whole',
      cell: ({ contract }) => <Terms contract={contract} />,
    },
    {
      head: 'Progress',
      width: 140,
      grows: true,
      onPhone: 'bar',
      cell: ({ contract }) => <ContractProgress contract={contract} countedOn={countedOn} />,
    },
    {
      head: <span className="block text-right">Actions</span>,
      width: 156,
      kind: 'controls',
      onPhone: 'end',
      // The steps are passed on as they came. ContractTable has added onSaveAsOffering to them,
      // which the cards of MonthContracts don't get.
      cell: ({ contract }) => (
        <span className="flex justify-end">
          <SignedContract contract={contract} />
          <ContractActions contract={contract} {...steps} />
        </span>
      ),
    },
  ];
}

/**
 * Five cells in one column of the table. From md up all tracks but the name's have fixed widths,
 * so values line up from row to row though each row has a grid of its own. Below md the last two
 * cells are hidden and three tracks remain. A cell with nothing to show still draws its span, or
 * those after it would move one track to the left. A weekly limit of null or 0 leaves its cell
 * empty; 20 reads "20h/wk".
 */
function Terms({ contract }: { readonly contract: Contract }) {
  const { type, weekly_hours_limit, end_date } = contract;
  return (
    <span className="grid grid-cols-[auto_minmax(0,1fr)_auto] items-center gap-2 text-ink-2 md:grid-cols-[84px_minmax(0,1fr)_88px_76px_44px]">
      <span>
        <ContractTypeBadge type={type} />
      </span>
      <span className="flex min-w-0 items-center gap-1.5 text-13 *:first:font-semibold">
        <ContractName contract={contract} noName="—" overdueHint={`End ${end_date} passed`} />
      </span>
      <span className="text-right font-semibold text-ink">
        <ContractAmount contract={contract} />
      </span>
      <span className="text-right max-md:hidden">{type !== 'at_cost' && <ContractRate contract={contract} />}</span>
      <span className="tlm-num text-right max-md:hidden">
        {weekly_hours_limit !== null && weekly_hours_limit > 0 && `${weekly_hours_limit}h/wk`}
      </span>
    </span>
  );
}
