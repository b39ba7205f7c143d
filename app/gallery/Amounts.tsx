/*
 * Renders one table of sample projects for three audiences, so the same figures can be compared
 * side by side. Each table sits in its own SampleStore, and the presentationMode handed to that
 * store is what differs between them. Money gets the same amounts and kinds each time.
 */
import { Money } from '#components/presentation/Money.tsx';
import type { Amount } from '#core/records/amount.ts';
import { SampleStore } from './SampleStore.tsx';
import type { SectionProps } from './sections.ts';
import { Specimen } from './Specimen.tsx';

/**
 * The first item goes into the store as presentationMode. The second is both the visible label and
 * the React key, so labels must stay distinct.
 */
const AUDIENCES = [
  ['off', 'For the owner'],
  ['client', 'While a client looks on'],
  ['worker', 'While a worker looks on'],
] as const;

/**
 * Covers a gain, a loss and a missing hourly figure. Newsletter earns 411.1 - 520, about -108.9,
 * so its profit cell takes the danger class; equal revenue and cost would take the success class.
 */
const PROJECTS: readonly (readonly [name: string, revenue: number, cost: number, hourly: Amount | null])[] = [
  ['Trail finder', 12_300, 7_480.5, 96.39],
  ['Newsletter', 411.1, 520, -27.22],
  ['Price list', 1_435, 0, null],
];

export default function Amounts({ isDark }: SectionProps) {
  return AUDIENCES.map(([presentationMode, label]) => (
    <SampleStore key={label} isDark={isDark} more={{ presentationMode }}>
      <Specimen label={label} className="tlm-card overflow-x-auto">
        <table className="tlm-table">
          <thead>
            <tr>
              <th>Project</th>
              <th className="is-num">Revenue</th>
              <th className="is-num">Cost</th>
              <th className="is-num">Profit</th>
              <th className="is-num">Each hour</th>
            </tr>
          </thead>
          <tbody>
            {PROJECTS.map(([name, revenue, cost, hourly]) => (
              <tr key={name}>
                <td>{name}</td>
                <td>
                  <Money amount={revenue} kind="clientRate" />
                </td>
                <td>
                  <Money amount={cost} kind="workerRate" />
                </td>
                <td className={revenue < cost ? 'text-danger-ink' : 'text-success-ink'}>
                  <Money amount={revenue - cost} kind="profit" />
                </td>
                <td>
                  <Money amount={hourly} kind="profit" />
                </td>
              </tr>
            ))}
          </tbody>
        </table>
      </Specimen>
    </SampleStore>
  ));
}
