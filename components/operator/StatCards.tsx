/** One figure of an operator's page. */
export interface Stat {
  readonly label: string;
  /** None until it is known; null where that failed. */
  readonly value: string | null | undefined;
  readonly tone?: keyof typeof TONES | false;
}

const TONES = { danger: 'text-danger-ink', warning: 'text-warning-ink' } as const;

/** Figures in a row share one card. */
export function StatCards({ stats }: { readonly stats: readonly Stat[] }) {
  return (
    <dl className="tlm-card my-4 flex flex-wrap gap-y-3 py-3.5">
      {stats.map((stat) => (
        <StatCard key={stat.label} {...stat} />
      ))}
    </dl>
  );
}

function StatCard({ label, value, tone }: Stat) {
  return (
    <div className="flex-1 border-l border-line px-5 first:border-0 max-md:basis-1/2 max-md:px-4 max-md:odd:border-0">
      <dt className="text-12 text-ink-3">{label}</dt>
      <dd
        className={`tlm-num text-28 leading-9 font-semibold max-md:text-20 max-md:leading-7 ${tone ? TONES[tone] : ''}`}
      >
        {value === undefined ? <span className="tlm-skeleton is-figure" /> : (value ?? '—')}
      </dd>
    </div>
  );
}
