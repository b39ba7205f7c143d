import type { Company } from '#core/records/company.ts';
import type { AppStore } from '#core/store/createAppStore.ts';

/** Has the whole page know the newest record of the company that it works in. */
export function takeCompany({ batch, setItemFn }: Pick<AppStore, 'batch' | 'setItemFn'>, company: Company): void {
  const { id, name } = company;
  batch(() => {
    setItemFn('selected_company', (selected) => (selected && selected.id !== id ? selected : company));
    setItemFn('my_companies', (all) => all.map((one) => (one.id === id ? { ...one, name } : one)));
  });
}
