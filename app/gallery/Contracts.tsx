/*
 * Shows contracts as cards, as rows, as inherited entries and in the form, all drawn from one
 * sample list. The lists are mostly inert, with handlers that do nothing. Two parts hold state:
 * which inherited contracts are excluded, and the values being edited in each form.
 */
import { useState } from 'react';
import { contractToFormValues, emptyContractForm } from '#components/contracts/form/contractForm.ts';
import { ContractForm } from '#components/contracts/form/ContractForm.tsx';
import { ContractList } from '#components/contracts/list/ContractList.tsx';
import { dayIn } from '#core/lib/time.ts';
import type { Contract } from '#core/records/contract.ts';
import { clients, people } from '#testing/samples/agency.ts';
import { sampleContract } from '#testing/samples/contract.ts';
import { SampleStore } from './SampleStore.tsx';
import type { SectionProps } from './sections.ts';
import { Specimen } from './Specimen.tsx';

/**
 * Turns short tuples into rate entries, with ids counted from 0 and the same 31.5 hours for each.
 * It must stay above CONTRACTS, which calls it while the module loads.
 */
const rates = (...prices: readonly (readonly [start: string, end: string | null, rate: number])[]) =>
  prices.map(([start_date, end_date, rate], id) => ({
    id,
    rate,
    amount: null,
    start_date,
    end_date,
    hours_used: 31.5,
  }));

/**
 * Covers the five contract types. Ids follow the order, from 1 for Care plan to 5 for the fund
 * pages, so inserting an entry shifts those after it. In the rate history the 130 rate ends on
 * 2026-10-31 and 140 starts the next day, equal to the contract's current rate.
 */
const CONTRACTS: readonly Contract[] = [
  { name: 'Care plan', type: 'retainer', amount: 1040, rate: 130, budgeted_hours: 8, hours_this_month: 9.25 } as const,
  {
    name: 'Map relaunch: public beta',
    type: 'milestone',
    amount: 4200,
    rate: 140,
    hours_total: 21.5,
    invoiced_amount: 1800,
    end_date: dayIn(-6),
  } as const,
  { name: 'Offline maps', type: 'fixed_price', amount: 1800, rate: 140, hours_total: 14 } as const,
  {
    name: 'Ongoing development',
    type: 'hourly',
    rate: 140,
    is_default: true,
    hours_last_month: 31.5,
    hours_this_month: 12.25,
    attachment_url: 'https://example.com/contract.pdf',
    rate_history: rates(['2025-09-01', '2026-10-31', 130], ['2026-11-01', null, 140]),
  } as const,
  { name: 'Fund pages, at cost', type: 'at_cost', budgeted_amount: 1500, amount_used: 1120, period: 'fixed' } as const,
].map((fields, id) => sampleContract({ ...fields, id: id + 1 }));

export default function Contracts({ isDark }: SectionProps) {
  const [excluded, setExcluded] = useState<readonly number[]>([2]);
  // Takes the last two contracts, ids 4 and 5, and works out their excluded flag from state on
  // each render. Excluding 4 adds it to the list of ids, and including it again filters it out;
  // CONTRACTS itself is not changed.
  const inherited = CONTRACTS.slice(3).map((contract) => ({ ...contract, excluded: excluded.includes(contract.id) }));
  return (
    <SampleStore isDark={isDark}>
      <Specimen label="Cards to read" className="">
        <ContractList contracts={CONTRACTS} />
      </Specimen>
      <Specimen label="Cards to work with" className="">
        <ContractList contracts={CONTRACTS} onEdit={NOTHING} onDelete={NOTHING} onSetDefault={NOTHING} />
      </Specimen>
      <Specimen label="Inherited from the client" className="">
        <ContractList
          contracts={inherited}
          inherited
          onToggleExclude={(id, isExcluded) =>
            setExcluded(isExcluded ? [...excluded, id] : excluded.filter((other) => other !== id))
          }
        />
      </Specimen>
      <Specimen label="Rows" className="">
        <ContractList
          layout="row"
          contracts={CONTRACTS}
          onEdit={NOTHING}
          onDelete={NOTHING}
          onSetDefault={NOTHING}
          onSaveAsOffering={NOTHING}
        />
      </Specimen>
      <Specimen label="A new contract" className="tlm-card">
        <Form />
      </Specimen>
      <Specimen label="A stored one" className="tlm-card">
        <Form contract={CONTRACTS[0]} />
      </Specimen>
    </SampleStore>
  );
}

/**
 * Serves both new and stored contracts. Without a contract the original is null, the form starts
 * empty and isNew is true. The starting values are read on mount only, so showing another contract
 * in the same place would need a new key.
 */
function Form({ contract }: { readonly contract?: Contract }) {
  const original = contract ? contractToFormValues(contract) : null;
  const [form, setForm] = useState(original ?? emptyContractForm);
  return (
    <ContractForm
      contractForm={form}
      setContractForm={setForm}
      originalForm={original}
      isNew={!contract}
      loading={false}
      companyUsers={people}
      clients={clients}
      onSave={NOTHING}
      onCancel={NOTHING}
    />
  );
}

/**
 * Shared by the handlers that must be present but have no effect here. It may stand below its
 * users because they read it only while rendering.
 */
const NOTHING = () => undefined;
