import type { Company } from '#core/records/company.ts';
import { withoutStandIns } from '#core/records/record.ts';
import type { AppStore } from '#core/store/createAppStore.ts';

/** What a newer record says of a company. Some answers name it alone: what they lack stays as it was known. */
export const withNewest = (known: Company, newest: Company): Company => ({ ...known, ...withoutStandIns(newest) });

/** Has the whole page know the newest record of the company that it works in. */
export function takeCompany({ batch, setItemFn }: Pick<AppStore, 'batch' | 'setItemFn'>, company: Company): void {
  const { id, name } = company;
  batch(() => {
    setItemFn('selected_company', (selected = company) =>
      selected.id === id ? withNewest(selected, company) : selected,
    );
    setItemFn('my_companies', (all) => all.map((one) => (one.id === id ? { ...one, name } : one)));
  });
}
