import { isEqualArray } from '#core/lib/equality.ts';
import { type InvoiceListFilters, USUAL_FILTERS } from './invoiceFilters.ts';

/** Whether nothing is left to reset. The order in which statuses were chosen makes no difference. */
export const hasUsualFilters = (filters: InvoiceListFilters): boolean =>
  Object.entries(USUAL_FILTERS).every(([name, usual]) => {
    const value: unknown = filters[name as keyof InvoiceListFilters];
    return Array.isArray(value) ? isEqualArray(value, usual as readonly unknown[]) : value === usual;
  });
