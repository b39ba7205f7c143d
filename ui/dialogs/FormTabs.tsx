import { type ReactNode, useContext, useEffectEvent, useId, useLayoutEffect, useRef, useState } from 'react';
import { FieldErrorsContext } from '../forms/fieldErrors.ts';
import { moveFocus } from '../overlay/moveFocus.ts';

interface FormTab {
  readonly title: string;
  readonly content: ReactNode;
}

const FAULT = '[aria-invalid="true"]';

/** Parts of a form, one at a time. The hidden ones keep what was typed; one with a fault comes to the front. */
export function FormTabs({ label, tabs }: { readonly label: string; readonly tabs: readonly FormTab[] }) {
  const id = useId();
  const panels = useRef<HTMLDivElement>(null);
  const errors = useContext(FieldErrorsContext);
  const [chosen, setChosen] = useState(0);
  const isLedToFault = useRef(false);

  const leadToFault = useEffectEvent(() => {
    const faulty = [...panels.current!.children].map((panel) => panel.querySelector(FAULT) !== null);
    if (faulty[chosen] || !faulty.includes(true)) return;
    isLedToFault.current = true;
    setChosen(faulty.indexOf(true));
  });
  useLayoutEffect(() => leadToFault(), [errors]);
  useLayoutEffect(() => {
    if (isLedToFault.current) panels.current!.children[chosen]!.querySelector<HTMLElement>(FAULT)!.focus();
    isLedToFault.current = false;
  }, [chosen]);

  return (
    <div>
      <div
        role="tablist"
        aria-label={label}
        tabIndex={-1}
        className="tlm-tabs mb-4"
        onKeyDown={(event) => moveFocus(event)}
      >
        {tabs.map(({ title }, at) => (
          <button
            key={title}
            id={`${id}-tab-${at}`}
            type="button"
            role="tab"
            className="tlm-tab"
            aria-selected={at === chosen}
            aria-controls={`${id}-panel-${at}`}
            tabIndex={at === chosen ? 0 : -1}
            onFocus={() => setChosen(at)}
            onClick={() => setChosen(at)}
          >
            {title}
          </button>
        ))}
      </div>
      <div ref={panels}>
        {tabs.map(({ title, content }, at) => (
          <div
            key={title}
            id={`${id}-panel-${at}`}
            role="tabpanel"
            aria-labelledby={`${id}-tab-${at}`}
            hidden={at !== chosen}
          >
            {content}
          </div>
        ))}
      </div>
    </div>
  );
}
