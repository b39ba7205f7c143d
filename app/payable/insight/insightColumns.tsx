/*
 * Builds the three columns of the pay table: who was paid, the bars, and the sum. The scale of the
 * bars is worked out once from all the rows given, so the columns must be rebuilt whenever the
 * rows change. A row without bars has only its middle cell filled, with a failure or a note that
 * there is no data.
 */
import { Avatar } from '#components/people/Avatar.tsx';
import { Money } from '#components/presentation/Money.tsx';
import type { CompanyUser } from '#core/records/person.ts';
import type { Column } from '#ui/lists/column.ts';
import { FailureNotice } from '#ui/loading/FailureNotice.tsx';
import { usePayee } from '../usePayee.ts';
import { barWidths } from './barWidths.ts';
import type { InsightRow } from './insightRows.ts';
import { PayBars } from './PayBars.tsx';

/** Whose pay a row shows, its bars on the scale of all rows, and what was paid. */
export function insightColumns(rows: readonly InsightRow[]): readonly Column<InsightRow>[] {
  const widthOf = barWidths(rows);
  return [
    {
      head: 'Users',
      width: 200,
      onPhone: 'title',
      cell: ({ month, bars, isOnePerson }) => {
        if (bars.length === 0) return null;
        // A person's row has the same id in each of its payments, but needs one avatar.
        const ids = [...new Set(bars.map(({ memberId }) => memberId))];
        // React would write a false data attribute as text, and the table's `[data-person]`
        // selector would match it. Undefined leaves the attribute out.
        return (
          <span className={`flex gap-1 font-normal ${isOnePerson ? 'items-center gap-x-2' : 'flex-col'}`}>
            <span
              data-person={isOnePerson || undefined}
              className={`text-11 text-ink-3 ${isOnePerson ? 'order-1' : ''}`}
            >
              {month.name}
            </span>
            <span className="flex flex-wrap gap-1">
              {ids.map((id) => (
                <Payee key={id} id={id} />
              ))}
            </span>
          </span>
        );
      },
    },
    {
      head: 'Charts',
      width: 300,
      grows: true,
      onPhone: 'line',
      cell: ({ month, bars }) => {
        // A failed month has no bars either, so without this check first it would claim to have no
        // data.
        if (month.failure) {
          return (
            <FailureNotice onRetry={month.reload}>
              Couldn't load {month.name}. {month.failure}
            </FailureNotice>
          );
        }
        return bars.length > 0 ? <PayBars bars={bars} widthOf={widthOf} /> : `No data for ${month.name}`;
      },
    },
    {
      head: 'All amount',
      width: 150,
      kind: 'number',
      onPhone: 'key',
      // The test is for bars and not for the sum, so a month in which nothing is paid yet still
      // shows $0.00.
      cell: ({ bars, paid, isOnePerson }) =>
        bars.length > 0 && (
          <Money
            amount={paid}
            kind="workerRate"
            format="plain"
            className={isOnePerson ? '' : 'text-14 font-semibold'}
          />
        ),
    },
  ];
}

/**
 * This is a component of its own because a hook can't be called in a loop over a varying number of
 * ids.
 */
function Payee({ id }: { readonly id: CompanyUser['id'] }) {
  const { name, color } = usePayee()(id);
  return <Avatar name={name} color={color} size="sm" />;
}
