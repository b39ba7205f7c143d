import { BookOpenText, X } from 'lucide-react';
import { useContext, useLayoutEffect, useRef, useState } from 'react';
import type { CallAid } from '#core/records/lead.ts';
import { Loaded } from '#ui/loading/Loaded.tsx';
import { BackdropLevel } from '#ui/overlay/Backdrop.tsx';
import { giveFocusBack } from '#ui/overlay/giveFocusBack.ts';
import { rememberOpener } from '#ui/overlay/openers.ts';
import { useEscape } from '#ui/overlay/useEscape.ts';
import { PageTabs } from '#ui/PageTabs.tsx';
import type { OpenLead } from '../lead/useOpenLead.ts';
import { SpokenEntry } from './SpokenEntry.tsx';
import type { LeadCallAid } from './useLeadCallAid.ts';

interface CallAidPanelProps extends Pick<LeadCallAid, 'request' | 'remarks'> {
  readonly open: OpenLead;
  readonly onClose: () => void;
}

/** Lies over the tools of a lead's dialog and is a part of it: its story can be used beside it. */
export function CallAidPanel({ open, request, remarks, onClose }: CallAidPanelProps) {
  const panel = useRef<HTMLElement>(null);
  useEscape(onClose, useContext(BackdropLevel) + 1);
  useLayoutEffect(() => {
    const element = panel.current!;
    rememberOpener(element, document.activeElement);
    element.focus({ preventScroll: true });
    return () => giveFocusBack(element);
  }, []);

  return (
    <aside
      ref={panel}
      aria-label="Call aid"
      tabIndex={-1}
      className="fixed inset-y-0 right-0 z-1 tlm-drawer w-95 shadow-modal outline-none max-md:w-full"
    >
      <header className="tlm-drawer-head border-b border-line">
        <BookOpenText className="tlm-i" />
        <h2 className="flex-1">Call aid</h2>
        <button type="button" className="tlm-btn btn-ghost btn-icon" aria-label="Close the call aid" onClick={onClose}>
          <X className="tlm-i" />
        </button>
      </header>
      <div className="tlm-scrollbar flex-1 overflow-auto overscroll-contain p-4">
        {remarks.length > 0 && <EarlierRemarks remarks={remarks} />}
        <Loaded request={request} skeleton={<div className="tlm-skeleton h-50" />}>
          {({ aid }) => aid && <Sections aid={aid} open={open} request={request} />}
        </Loaded>
      </div>
    </aside>
  );
}

const EarlierRemarks = ({ remarks }: Pick<CallAidPanelProps, 'remarks'>) => (
  <section className="mb-4 rounded-control bg-warning-tint px-3 py-2.5">
    <h3 className="text-12 font-medium text-warning-ink">What they said before</h3>
    <ul>
      {remarks.map(({ id, day, words }) => (
        <li key={id} className="mt-1.5 grid grid-cols-[44px_minmax(0,1fr)] gap-2 leading-4.5">
          <time className="text-12 text-ink-2" dateTime={day?.format('YYYY-MM-DD')}>
            {day?.format('MMM D')}
          </time>
          <span className="whitespace-pre-line wrap-anywhere">{words}</span>
        </li>
      ))}
    </ul>
  </section>
);

interface SectionsProps extends Pick<CallAidPanelProps, 'open' | 'request'> {
  readonly aid: CallAid;
}

const PANEL = 'call-aid-entries';

function Sections({ aid: { script, categories }, open, request }: SectionsProps) {
  const [chosen, setChosen] = useState(0);
  const [openEntry, setOpenEntry] = useState<number>();
  const section = categories[Math.min(chosen, categories.length - 1)];
  const { usage } = request.data ?? {};

  return (
    <>
      {script.trim() && <p className="whitespace-pre-line wrap-anywhere">{script}</p>}
      {categories.length > 1 && (
        <PageTabs
          label="Sections"
          className="-mx-4 mt-4 px-4"
          tabs={categories.map(({ name }, at) => ({ tab: String(at), label: name || 'Untitled' }))}
          shown={String(categories.indexOf(section!))}
          panelOf={() => PANEL}
          onChoose={(at) => {
            setChosen(Number(at));
            setOpenEntry(undefined);
          }}
        />
      )}
      {section && (
        <div id={PANEL} role={categories.length > 1 ? 'tabpanel' : undefined} className="mt-3">
          {section.script.trim() && <p className="whitespace-pre-line wrap-anywhere text-ink-2">{section.script}</p>}
          <ul className="mt-3">
            {section.items.map((entry) => {
              const { id } = entry;
              if (id === undefined) return null;
              return (
                <SpokenEntry
                  key={id}
                  id={id}
                  entry={entry}
                  open={open}
                  request={request}
                  landed={usage?.[id]?.up ?? 0}
                  isOpen={id === openEntry}
                  onToggle={() => setOpenEntry(id === openEntry ? undefined : id)}
                />
              );
            })}
          </ul>
        </div>
      )}
    </>
  );
}
