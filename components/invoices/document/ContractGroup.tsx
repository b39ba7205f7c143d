/*
 * Draws one contract of an invoice as a table whose head carries the hours, the agreed price and
 * what it covers. Everything below the head is for owners on the screen: the commission and the
 * single lines are left out for the client and carry `no-print` for paper. The open invoice
 * decides who is looking and whether the contract can still be removed.
 */
import { usePresentationMode } from '#components/presentation/usePresentationMode.ts';
import { contractTypeBadge, contractTypeBillingText, contractTypeLabel } from '#core/contracts/contractTypes.ts';
import type { ContractLines } from '#core/lib/invoices/groupLines.ts';
import type { InvoiceLine } from '#core/records/invoice.ts';
import { CELL, ROW } from '#ui/lists/tableRoles.ts';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { RemoveContract } from '../edits/lines/RemoveContract.tsx';
import { ContractLine } from './ContractLine.tsx';
import { CoversList } from './CoversList.tsx';
import { GroupHead } from './GroupHead.tsx';
import { useInvoice } from './invoiceContext.ts';
import { InvoiceMoney } from './InvoiceMoney.tsx';
import { LineGroup } from './LineGroup.tsx';

/**
 * These types show their own label on the badge. Any other, and a contract without a type, reads
 * just "Contract"; the hover text still depends on the real type.
 */
const AGREED = ['retainer', 'milestone', 'fixed_price'];

/** What was done for a contract's own price. How that compares with the hours, and who earns of it, stays inside. */
export function ContractGroup({ group }: { readonly group: ContractLines<InvoiceLine> }) {
  const { contractId, lines, hours, amount } = group;
  const { content, isShared, isFixed } = useInvoice();
  // Takes away only the commission row: price, hours and lines stay for whoever looks at the
  // owner's screen.
  const { hideProfit } = usePresentationMode();
  // The first line speaks for the whole contract, so a group needs at least one line: with none,
  // this would throw.
  const { projectname, task_title, client_name, contract_type, contract_name } = lines[0]!;
  // `||` also passes over empty strings. A line with the project "Trail finder" gives "Contract:
  // Trail finder", whatever its task is called. The name labels the table and stands in for a
  // missing contract name when removing.
  const name = `Contract: ${projectname || task_title || client_name || ''}`;
  // May be undefined, as not each contract has to have one. Its percentage goes through `Boolean`
  // below, since React would otherwise print a bare 0 into the table.
  const commission = content.commissions[contractId];
  return (
    <LineGroup
      label={name}
      head={
        <GroupHead
          hours={`${hours.toFixed(2)} hrs`}
          amount={amount}
          format="local"
          remove={!isFixed && <RemoveContract group={group} name={contract_name || name} />}
          row={`contract ${contractId}`}
        >
          {name}
          {!isShared && (
            <HoverTooltip
              text={contractTypeBillingText(contract_type)}
              className={`no-print tlm-badge ml-1.5 ${contractTypeBadge(contract_type)}`}
            >
              {AGREED.includes(contract_type ?? '') ? contractTypeLabel(contract_type) : 'Contract'}
            </HoverTooltip>
          )}
          <CoversList lines={lines} />
        </GroupHead>
      }
    >
      {!isShared && !hideProfit && Boolean(commission?.commission_percent) && (
        <tr {...ROW} className="invoice-line no-print">
          <td {...CELL} className="invoice-name">
            Commission: {commission!.commission_percent}%
            {commission!.commission_recipient_name && ` → ${commission!.commission_recipient_name}`}
          </td>
          <td {...CELL} className="invoice-price">
            <InvoiceMoney amount={commission!.commission_amount ?? 0} format="local" />
          </td>
        </tr>
      )}
      {!isShared && lines.map((line) => <ContractLine key={line.id} line={line} />)}
    </LineGroup>
  );
}
