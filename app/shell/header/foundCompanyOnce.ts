import { createOnce } from '#core/api/createOnce.ts';
import type { Company } from '#core/records/company.ts';
import { createCompany, getMyCompanies } from '#core/services/companies.ts';

interface Founded {
  readonly company: Parameters<typeof createCompany>[0];
  /** The companies that the person had before. */
  readonly known: readonly Pick<Company, 'id'>[];
}

/** Founds the company of one form once, though the answer to a try may be lost. */
export function foundCompanyOnce() {
  return createOnce(
    ({ company }: Founded) => createCompany(company),
    async ({ company: sent, known }, { company: wanted }) => {
      const answer = await getMyCompanies();
      if (!answer.success) return answer;
      const isNew = ({ id }: Pick<Company, 'id'>) => !known.some((other) => other.id === id);
      if (!answer.companies.some((company) => isNew(company) && company.name === sent.name.trim())) return undefined;
      if (wanted.name === sent.name) return { success: true };
      return {
        success: false,
        status: 409,
        message: `“${sent.name.trim()}” was saved already. Change it in its settings.`,
      };
    },
  );
}
