import type { Company } from '#core/records/company.ts';
import { type Call, found, invalid, type Routes } from '../../call.ts';
import { change } from '../../rows.ts';
import { line, readFields } from '../../sentFields.ts';
import { typeOf } from '../../staticFiles.ts';

/** What every invoice of a company says of the company itself. */
export const invoiceSettings: Routes = {
  'PUT companies/<id>/logo': {
    for: 'owners',
    async answer(call) {
      const logo = line(call.sent.logo) ?? '';
      const isPicture = typeOf(logo).startsWith('image/') && (await call.store.read(logo));
      if (!isPicture) throw invalid({ logo: ['Choose a picture, such as a PNG.'] });
      changeCompany(call, { logo });
      return {};
    },
  },

  'PUT companies/<id>/invoice-settings': {
    for: 'owners',
    answer(call) {
      const { fullname, ...fields } = readFields(READERS, call.sent);
      changeCompany(call, { ...fields, ...(fullname !== undefined && { representative_name: fullname }) });
      return {};
    },
  },
};

/** The one that its owner works in; others look like none. */
function changeCompany({ records, me, path }: Call, fields: Partial<Company>): void {
  const company = records.companies.find(({ id }) => id === me.company_id && id === Number(path.id));
  change(records.companies, found(company, 'Company'), fields);
}

const READERS = {
  legal_name: line,
  tax_id: line,
  fullname: line,
  address1: line,
  city: line,
  state: line,
  zip: line,
  phone: line,
  invoice_email: line,
  payment_method: line,
};
