import { Copy } from 'lucide-react';
import { CopyButton } from '#ui/forms/CopyButton.tsx';
import { useCopied } from '#ui/hooks/useCopied.ts';

interface CopyTextProps {
  /** What it is: "Message". */
  readonly label: string;
  readonly text: string;
}

/** Copies a text of the step, and says so in its own place. */
export function CopyText({ label, text }: CopyTextProps) {
  const [isCopied, copy] = useCopied();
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
