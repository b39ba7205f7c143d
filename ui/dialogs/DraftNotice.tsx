import { History } from 'lucide-react';
import type { FormDraft } from '../forms/useFormDraft.ts';
import { passingFocus } from '../overlay/passingFocus.ts';
import { askToDiscard } from './askToDiscard.ts';

interface DraftNoticeProps {
  readonly draft: Pick<FormDraft, 'isBack' | 'outdated' | 'beginAnew'>;
  readonly isBusy: boolean;
}

const BEGIN_ANEW = {
  title: 'Begin anew?',
  message: 'What you typed here will be lost.',
  confirmLabel: 'Begin anew',
};

const LINK = 'tlm-target cursor-pointer font-medium whitespace-nowrap text-primary-ink hover:underline';

/** Says that a form goes on with what was typed before, and offers what no longer fits by itself. */
export function DraftNotice({ draft: { isBack, outdated, beginAnew }, isBusy }: DraftNoticeProps) {
  return (
    <div
      inert={isBusy}
      className="tlm-scrollbar flex max-h-[30dvh] flex-none gap-2 overflow-y-auto px-6 pt-3 text-12 text-ink-2"
    >
      <History className="tlm-i tlm-i-14 mt-px flex-none text-ink-3" />
      <div className="grid min-w-0 gap-2 pb-1 pointer-coarse:pb-3">
        {isBack && (
          <p>
            <span role="status">What you typed is back.</span>{' '}
            <button
              type="button"
              className={LINK}
              onClick={passingFocus(() => askToDiscard({ onConfirm: beginAnew }, BEGIN_ANEW))}
            >
              Begin anew
            </button>
          </p>
        )}
        {outdated.map(({ label, words, use }, at) => (
          <p key={at} className="wrap-anywhere whitespace-pre-wrap">
            {label}: changed elsewhere since. {words && <>You had typed “{words}”. </>}
            <button type="button" className={LINK} aria-label={`Use yours: ${label}`} onClick={passingFocus(use)}>
              Use yours
            </button>
          </p>
        ))}
      </div>
    </div>
  );
}
