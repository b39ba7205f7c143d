import { Check, Link } from 'lucide-react';
import { useBriefly } from '#ui/hooks/useBriefly.ts';
import { copyPageLink } from './copyPageLink.ts';

/** Copies the public address of the page, with its filters, and says so for a while. */
export function CopyLinkButton() {
  const [isCopied, sayCopied] = useBriefly(2000);
  const copy = async () => {
    if (await copyPageLink()) sayCopied();
  };
  const Icon = isCopied ? Check : Link;
  return (
    <button type="button" className="tlm-btn btn-secondary min-w-28" onClick={copy}>
      <Icon className="tlm-i" />
      {isCopied ? 'Copied!' : 'Copy Link'}
    </button>
  );
}
