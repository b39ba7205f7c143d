import { type Ref, useCallback, useMemo, useRef } from 'react';
import type { ContractSteps } from '#components/contracts/list/ContractActions.tsx';
import { fillBuckets } from '#core/contracts/contractBuckets.ts';
import { sameId } from '#core/lib/sameId.ts';
import type { Dayjs } from '#core/lib/time.ts';
import type { Contract } from '#core/records/contract.ts';
import { LongList } from '#ui/lists/LongList.tsx';
import { useFocusInPlace } from '#ui/lists/useFocusInPlace.ts';
import { ContractMonthCard } from './ContractMonthCard.tsx';

interface MonthContractsProps {
  /** Keep the same list while nothing changes. */
  readonly contracts: readonly Contract[];
  /** "YYYY-MM" */
  readonly month: string;
  /** The day on which usage was counted, if that wasn't today. */
  readonly countedOn: Dayjs | undefined;
  /** Keep the same ones. */
  readonly steps: ContractSteps;
  readonly editedId: Contract['id'] | undefined;
  readonly formPlace: Ref<HTMLDivElement>;
}

/** The contracts of a month, by what each one needs from its owner. */
export function MonthContracts({ contracts, month, countedOn, steps, editedId, formPlace }: MonthContractsProps) {
  const buckets = useMemo(() => fillBuckets(contracts, month), [contracts, month]);
  // Heads and contracts are one list, so that a long one draws what is in view, whatever part that belongs to.
  const items = useMemo(
    () => buckets.flatMap(({ key, ...bucket }) => [{ ...bucket, id: key }, ...bucket.contracts]),
    [buckets],
  );
  const list = useRef<HTMLDivElement>(null);
  const focusInPlace = useFocusInPlace(list, items);
  const isEdited = useCallback(({ id }: (typeof items)[number]) => sameId(id, editedId), [editedId]);
  const drawItem = useCallback(
    (item: (typeof items)[number]) =>
      'hint' in item ? (
        <header className="flex flex-wrap items-baseline gap-x-2 pt-2.5 pb-1">
          <h2 className="text-14 font-semibold">{item.label}</h2>
          <span className="tlm-count is-neutral">{item.contracts.length}</span>
          <p className="text-12 text-ink-3 max-md:basis-full">{item.hint}</p>
        </header>
      ) : (
        <ContractMonthCard
          {...steps}
          contract={item}
          countedOn={countedOn}
          formPlace={isEdited(item) ? formPlace : undefined}
        />
      ),
    [countedOn, steps, isEdited, formPlace],
  );
  return (
    <div ref={list} {...focusInPlace}>
      <LongList label="Contracts of the month" items={items} rowHeight={50} isMeasured gap={2} isStaying={isEdited}>
        {drawItem}
      </LongList>
    </div>
  );
}
