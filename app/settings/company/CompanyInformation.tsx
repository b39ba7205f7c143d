import { useContext, useEffect } from 'react';
import { sameId } from '#core/lib/sameId.ts';
import { getMyCompanies } from '#core/services/companies.ts';
import { StoreContext, useSelect } from '#core/store/useAppContext.ts';
import { useRefetchOnReturn } from '#ui/hooks/useRefetchOnReturn.ts';
import { Loaded } from '#ui/loading/Loaded.tsx';
import { useRequest } from '#ui/loading/useRequest.ts';
import { SettingsCard } from '#ui/SettingsCard.tsx';
import { COMPANY_INFORMATION_FIELDS } from './companyInformation.ts';
import { CompanyInformationForm } from './CompanyInformationForm.tsx';
import { takeCompany } from './takeCompany.ts';

/** What the company says of itself, also on its invoices. The page may have known it since yesterday, so it is asked for anew. */
export function CompanyInformation() {
  const store = useContext(StoreContext)!;
  const known = useSelect('selected_company', (company) => company);
  const request = useRequest('companies', getMyCompanies);
  useRefetchOnReturn(() => void request.reload());

  const id = known?.id ?? request.data?.current_company_id;
  const loaded = request.data?.companies.find((company) => sameId(company.id, id));
  useEffect(() => {
    if (loaded) takeCompany(store, loaded);
  }, [store, loaded]);

  const data = known ?? loaded;
  return (
    <SettingsCard title="Company Information">
      <Loaded
        request={{ ...request, data, isLoading: !data && request.isLoading }}
        skeleton={
          <div className="grid gap-4 sm:grid-cols-2">
            {COMPANY_INFORMATION_FIELDS.map(({ name }) => (
              <div key={name} className="tlm-skeleton h-16" />
            ))}
          </div>
        }
      >
        {(company) => (
          <CompanyInformationForm
            key={company.id}
            company={company}
            onSaved={(saved) =>
              request.change((now) => ({
                ...now,
                companies: now.companies.map((one) => (one.id === saved.id ? saved : one)),
              }))
            }
          />
        )}
      </Loaded>
    </SettingsCard>
  );
}
