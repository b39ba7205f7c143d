import { Check, Copy } from 'lucide-react';
import { copyText } from '#core/lib/copyText.ts';
import { useBriefly } from '#ui/hooks/useBriefly.ts';
import { passFocusOn } from '#ui/overlay/passFocusOn.ts';
import { toastError } from '#ui/toasts/toasts.ts';

interface IssuedKeyProps {
  readonly token: string;
  /** By the button, or marked and copied by hand. */
  readonly onCopied: () => void;
  readonly onDismiss: () => void;
}

/** A new key, which is shown this once. */
export function IssuedKey({ token, onCopied, onDismiss }: IssuedKeyProps) {
  const [isCopied, showCopied] = useBriefly(2000);

  const copy = async () => {
    if (!(await copyText(token))) return toastError('Copy failed — select + copy manually');
    showCopied();
    onCopied();
  };

  return (
    <section ref={passFocusOn} aria-label="New key" className="mb-5 rounded-[10px] bg-warning-tint px-4 pt-3 pb-4">
      <div className="flex items-start gap-3">
        <div role="status" className="min-w-0 flex-1">
          <p className="font-semibold">Copy this token now — you won't see it again</p>
          <p className="text-12 leading-[18px] text-ink-2">
            We only store a hash. If you lose this, you'll need to revoke this key and create a new one.
          </p>
        </div>
        <button type="button" className="tlm-btn btn-ghost btn-sm" onClick={onDismiss}>
          Dismiss
        </button>
      </div>
      <div className="mt-2.5 flex items-center gap-2 rounded-control bg-surface py-1.5 pr-1.5 pl-3">
        <code className="min-w-0 flex-1 font-mono text-12 leading-[18px] break-all select-all" onCopy={onCopied}>
          {token}
        </code>
        <button type="button" className="tlm-btn btn-secondary btn-sm" onClick={() => void copy()}>
          {isCopied ? <Check className="tlm-i tlm-i-14" /> : <Copy className="tlm-i tlm-i-14" />}
          {isCopied ? 'Copied' : 'Copy'}
        </button>
      </div>
    </section>
  );
}
