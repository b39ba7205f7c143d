import { CopyButton } from '#ui/forms/CopyButton.tsx';
import { copyEntryText } from '../copyEntryText.ts';
import { generateCode, secondsLeft } from './generateCode.ts';
import { useSecond } from './useSecond.ts';

const ENDING_S = 5;

/** The code that a Base32 secret gives now, and for how long. Nothing for a text that is no secret. */
export function OneTimeCode({ secret }: { readonly secret: string }) {
  const now = useSecond();
  const code = generateCode(secret, now);
  if (!code) return null;
  const left = secondsLeft(now);
  const isEnding = left <= ENDING_S;
  // In the middle of a login, but never far down in one with many fields.
  return (
    <div
      className={`mt-1 mb-4 flex w-66 flex-col gap-0.5 before:max-h-9.5 before:flex-1 after:flex-1 border-l border-line px-5 @max-lg:my-0 @max-lg:w-auto @max-lg:border-b @max-lg:border-l-0 @max-lg:px-4 @max-lg:pb-3 @max-lg:before:hidden @max-lg:after:hidden ${isEnding ? 'text-danger-ink' : ''}`}
    >
      <span className="text-12 text-ink-3">One-time code</span>
      <span className="tlm-num text-[32px]/10 font-semibold tracking-[.02em]">
        {code.slice(0, 3)} {code.slice(3)}
      </span>
      <div className="mt-2 flex items-center gap-2 text-12">
        <svg className="size-5 -rotate-90 fill-none stroke-3" viewBox="0 0 20 20" aria-hidden="true">
          <circle cx="10" cy="10" r="8" className="stroke-fill-strong" />
          <circle
            cx="10"
            cy="10"
            r="8"
            pathLength="30"
            strokeDasharray={`${left} 30`}
            className={isEnding ? 'stroke-danger-ink' : 'stroke-primary-ink'}
          />
        </svg>
        <span className={`tlm-num mr-auto ${isEnding ? '' : 'text-ink-2'}`}>{left}s</span>
        <CopyButton label="Code" value={code} copy={copyEntryText} className="btn-secondary">
          Copy code
        </CopyButton>
      </div>
    </div>
  );
}
