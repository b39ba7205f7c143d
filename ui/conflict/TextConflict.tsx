import { PencilLine } from 'lucide-react';
import { useDeferredValue, useRef, useSyncExternalStore } from 'react';
import { isSameDescription } from '#core/lib/sameDescription.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import { CopyButton } from '../forms/CopyButton.tsx';
import { SafeHtml } from '../html/SafeHtml.tsx';
import { passingFocus } from '../overlay/passingFocus.ts';
import { copyWithToast } from '../toasts/copyWithToast.ts';
import type { Conflict } from './conflict.ts';

interface TextConflictProps {
  readonly conflict: Conflict | undefined;
  readonly className?: string;
}

/** Two people have written the same text; the person sees both and decides which stays. */
export function TextConflict({ conflict, className = 'mx-4 my-2 max-h-[50dvh] overflow-y-auto' }: TextConflictProps) {
  return conflict && <Shown conflict={conflict} className={className} />;
}

function Shown({ conflict, className }: { readonly conflict: Conflict; readonly className: string }) {
  const { name, isFormatted, isUncertain, theirs, readMine, keepMine, useTheirs, keepBoth } = conflict;
  const mine = useDeferredValue(useSyncExternalStore(unsentTexts.subscribe, readMine)); // typing goes first
  const ways = { 'Keep mine': keepMine, 'Use theirs': useTheirs, ...(keepBoth && { 'Keep both': keepBoth }) };
  return (
    <section
      aria-label={`Two versions of the ${name}`}
      className={`tlm-notice is-warning tlm-scrollbar flex-none flex-wrap items-start ${className}`}
    >
      <PencilLine className="tlm-i mt-1" />
      <p role="alert" className="min-w-0 flex-1 basis-60 py-1">
        {isUncertain
          ? `This ${name} may have changed since you wrote here.`
          : `Someone else edited this ${name} while you were writing.`}{' '}
        Your version is still here and has not been saved.
      </p>
      <span className="flex flex-wrap gap-2">
        {Object.entries(ways).map(([label, choose]) => (
          <button
            key={label}
            type="button"
            className="tlm-btn btn-secondary btn-sm"
            onMouseDown={(event) => event.preventDefault()} // leaving the field would save it before the choice
            onClick={passingFocus(choose)}
          >
            {label}
          </button>
        ))}
      </span>
      <div className="grid w-full grid-cols-[repeat(auto-fit,minmax(min(100%,220px),1fr))] gap-2">
        <Version label="Their version" text={theirs} isFormatted={isFormatted} />
        <Version label="Your version" text={mine} isFormatted={isFormatted} />
      </div>
    </section>
  );
}

interface VersionProps extends Pick<Conflict, 'isFormatted'> {
  readonly label: string;
  readonly text: string;
}

function Version({ label, text, isFormatted }: VersionProps) {
  const words = useRef<HTMLElement>(null);
  const copy = () =>
    isFormatted
      ? copyWithToast(words.current!.innerText, `${label} copied`, { html: text })
      : copyWithToast(text, `${label} copied`);
  return (
    <div className="flex min-w-0 flex-col rounded-control bg-raised">
      <span className="flex items-center justify-between pl-3 text-12 text-ink-2">
        {label}
        <CopyButton label={label} value={text} copy={copy} />
      </span>
      <section
        ref={words}
        // oxlint-disable-next-line jsx-a11y/no-noninteractive-tabindex -- it scrolls, by the keyboard too
        tabIndex={0}
        aria-label={label}
        className="tlm-scrollbar max-h-28 overflow-y-auto rounded-b-control px-3 pb-2 wrap-anywhere"
      >
        {isSameDescription(text, '') && <p className="text-ink-3">Empty</p>}
        {isFormatted ? (
          <SafeHtml className="tlm-rich-text" html={text} />
        ) : (
          <p className="whitespace-pre-wrap">{text}</p>
        )}
      </section>
    </div>
  );
}
