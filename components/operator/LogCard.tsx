import { ChevronDown, ChevronRight } from 'lucide-react';
import { Fragment, type ReactNode } from 'react';

interface LogCardProps {
  readonly title: string;
  /** Stand below the title, as far as they are known. */
  readonly facts: readonly (string | undefined)[];
  readonly badge?: ReactNode;
  readonly isOpen: boolean;
  readonly onToggle: () => void;
  /** The details: each a `LogDetail`. */
  readonly children: ReactNode;
}

/** An entry of a log, which unfolds. What it tells comes from anywhere, so it is cut where it leaves its place. */
export function LogCard({ title, facts, badge, isOpen, onToggle, children }: LogCardProps) {
  const Chevron = isOpen ? ChevronDown : ChevronRight;
  return (
    <article className="tlm-card overflow-clip">
      <button
        type="button"
        aria-expanded={isOpen}
        className="flex min-h-14 w-full items-center gap-3 rounded-card px-4 py-2 text-left focus-visible:-outline-offset-2"
        onClick={onToggle}
      >
        <Chevron className="tlm-i tlm-i-14 flex-none text-ink-3" />
        <span className="min-w-0 flex-1">
          <b className="block truncate font-medium" title={title}>
            <bdi>{title}</bdi>
          </b>
          <small className="block text-12 text-ink-3">
            {facts.filter(Boolean).map((fact, at) => (
              <Fragment key={at}>
                {at > 0 && ' · '}
                <bdi className="inline-block max-w-full truncate align-bottom" title={fact}>
                  {fact}
                </bdi>
              </Fragment>
            ))}
          </small>
        </span>
        {badge}
      </button>
      {isOpen && <div className="px-4 pb-4 md:pl-10.5">{children}</div>}
    </article>
  );
}

interface LogDetailProps {
  readonly caption: string;
  readonly isError?: boolean;
  /** As written, with its line breaks. */
  readonly text: string;
  /** Of the text. */
  readonly className?: string;
}

export function LogDetail({ caption, isError = false, text, className = '' }: LogDetailProps) {
  return (
    <dl className={`not-first:mt-2 ${isError ? 'text-danger-ink' : ''}`}>
      <dt className={`text-11 font-medium ${isError ? '' : 'text-ink-3'}`}>{caption}</dt>
      <dd dir="auto" className={`mt-0.5 overflow-clip wrap-anywhere whitespace-pre-wrap ${className}`}>
        {text}
      </dd>
    </dl>
  );
}
