import { type ReactNode, useContext, useEffectEvent, useId, useLayoutEffect, useRef, useState } from 'react';
import { FieldErrorsContext } from '../forms/fieldErrors.ts';
import { focusFault } from '../forms/focusFault.ts';
import { moveFocus } from '../overlay/moveFocus.ts';

interface FormTab {
  readonly title: string;
  readonly content: ReactNode;
  /**
   * For what loads much: it is built when it is first opened, or when a field that is nowhere else is refused. The form
   * around the tabs holds its values, which are saved unopened, too.
   */
  readonly isWaiting?: boolean;
  /** It is built each time that it is chosen, and loads anew. Not for what is typed. */
  readonly isPassing?: boolean;
}

interface FormTabsProps {
  readonly label: string;
  readonly tabs: readonly FormTab[];
  /** The title of the one that it opens on, if that isn't the first. */
  readonly start?: string | undefined;
  /** The tabs stay in view while what they show scrolls, in a dialog whose body is a column without edges. */
  readonly isSticky?: boolean;
}

const FAULT = '[aria-invalid="true"]';

/** Parts of a form, one at a time. The hidden ones keep what was typed; one with a fault comes to the front. */
export function FormTabs({ label, tabs, start, isSticky = false }: FormTabsProps) {
  const id = useId();
  const panels = useRef<HTMLDivElement>(null);
  const errors = useContext(FieldErrorsContext);
  const startAt = tabs.findIndex(({ title }) => title === start);
  const [chosen, setChosen] = useState(Math.max(startAt, 0));
  const [opened, setOpened] = useState([chosen]);
  if (!opened.includes(chosen)) setOpened([...opened, chosen]);
  const [isWhole, setIsWhole] = useState(false);
  const isLedToFault = useRef(false);

  const leadToFault = useEffectEvent(() => {
    const faulty = [...panels.current!.children].map((panel) => panel.querySelector(FAULT) !== null);
    if (faulty[chosen]) return;
    if (faulty.includes(true)) {
      isLedToFault.current = true;
      setChosen(faulty.indexOf(true));
    } else if (Object.keys(errors).length > 0 && !panels.current!.closest('form')?.querySelector(FAULT)) {
      setIsWhole(true);
    }
  });
  useLayoutEffect(() => leadToFault(), [errors, isWhole]);
  useLayoutEffect(() => {
    if (isLedToFault.current) focusFault(panels.current!.children[chosen]!);
    isLedToFault.current = false;
  }, [chosen]);

  return (
    <div className={isSticky ? 'flex min-h-0 flex-1 flex-col' : undefined}>
      <div
        role="tablist"
        aria-label={label}
        tabIndex={-1}
        className={`tlm-tabs ${isSticky ? 'flex-none px-6 max-md:px-4' : 'mb-4'}`}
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
      <div ref={panels} className={isSticky ? 'tlm-scrollbar min-h-0 flex-1 scroll-py-8 overflow-auto' : undefined}>
        {tabs.map(({ title, content, isWaiting = false, isPassing = false }, at) => (
          <div
            key={title}
            id={`${id}-panel-${at}`}
            role="tabpanel"
            aria-labelledby={`${id}-tab-${at}`}
            hidden={at !== chosen}
          >
            {(isPassing ? at === chosen : !isWaiting || isWhole || opened.includes(at)) && content}
          </div>
        ))}
      </div>
    </div>
  );
}
