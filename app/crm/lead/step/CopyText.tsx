import { Copy } from 'lucide-react';
import { copyText } from '#core/lib/copyText.ts';
import { CopyButton } from '#ui/forms/CopyButton.tsx';
import { useBriefly } from '#ui/hooks/useBriefly.ts';
import { toastError } from '#ui/toasts/toasts.ts';

const COPIED_MS = 1500;

interface CopyTextProps {
  /** What it is: "Message". */
  readonly label: string;
  readonly text: string;
}

/** Copies a text of the step, and says so in its own place. */
export function CopyText({ label, text }: CopyTextProps) {
  const [isCopied, showCopied] = useBriefly(COPIED_MS);
  const copy = async () => {
    if (await copyText(text)) showCopied();
    else toastError("Couldn't copy — select it and copy by hand.");
  };
  return (
    <CopyButton
      label={label}
      value={text}
      copy={copy}
      icon={<Copy className="tlm-i tlm-i-14" />}
      className="btn-ghost font-normal text-ink-2"
    >
      <span role="status">{isCopied ? 'Copied' : 'Copy'}</span>
    </CopyButton>
  );
}
