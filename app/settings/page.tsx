import { Settings } from 'lucide-react';
import { createElement, Suspense } from 'react';
import { useSearchParams } from 'react-router';
import { replaceQuery } from '#core/navigation/replaceQuery.ts';
import { isOwner } from '#core/session/role.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { onDemand } from '../onDemand.tsx';
import { sections } from './sections.ts';

/** What the person may set: a list of sections, and the chosen one beside it. */
export default function SettingsPage() {
  const { userData } = useAppContext().state;
  const [query] = useSearchParams();
  const offered = sections.filter(({ isForOwners }) => !isForOwners || isOwner(userData));
  const first = offered[0]?.tab;
  const chosen = offered.find(({ tab }) => tab === (query.get('tab') || first));

  const choose = (tab: string) =>
    replaceQuery((next) => {
      if (tab === first) next.delete('tab');
      else next.set('tab', tab);
    });

  return (
    <main className="tlm-main">
      <h1 className="mb-4 flex items-center gap-3 text-20 font-semibold">
        <Settings className="tlm-i tlm-i-20 text-ink-3" />
        Settings
      </h1>
      {offered.length === 0 ? (
        <div className="tlm-card tlm-empty max-w-[720px]">
          <Settings className="tlm-i" />
          <strong>Nothing to set here for you</strong>
          The owners of your company look after its settings.
        </div>
      ) : (
        <div className="grid items-start gap-x-6 gap-y-3 md:grid-cols-[200px_minmax(0,1096px)]">
          <nav
            aria-label="Settings sections"
            className="flex gap-0.5 max-md:overflow-x-auto max-md:[scrollbar-width:none] md:-ml-2.5 md:flex-col"
          >
            {offered.map(({ tab, title, icon: Icon }) => (
              <button
                key={tab}
                type="button"
                className={`tlm-menu-item font-medium max-md:w-auto max-md:whitespace-nowrap ${tab === chosen?.tab ? 'is-current' : 'text-ink-2'}`}
                aria-current={tab === chosen?.tab ? 'page' : undefined}
                onClick={() => choose(tab)}
              >
                <Icon className="tlm-i" />
                {title}
              </button>
            ))}
          </nav>
          <div className="flex min-w-0 flex-col gap-4">
            <Suspense>{chosen && createElement(onDemand(chosen.load))}</Suspense>
          </div>
        </div>
      )}
    </main>
  );
}
