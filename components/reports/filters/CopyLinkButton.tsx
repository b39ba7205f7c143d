import { Check, Link } from 'lucide-react';
import { useEffect, useState } from 'react';
import { present } from '#core/lib/clock.ts';
import { copyPageLink } from './copyPageLink.ts';

/** Copies the public address of the page, with its filters, and says so for a while. */
export function CopyLinkButton() {
  const [copiedAt, setCopiedAt] = useState<number>();
  useEffect(() => {
    if (copiedAt === undefined) return;
    const timer = setTimeout(() => setCopiedAt(undefined), 2000);
    return () => clearTimeout(timer);
  }, [copiedAt]);

  const copy = async () => {
    if (await copyPageLink()) setCopiedAt(present());
  };
  const Icon = copiedAt ? Check : Link;
  return (
    <button type="button" className="tlm-btn btn-secondary min-w-28" onClick={copy}>
      <Icon className="tlm-i" />
      {copiedAt ? 'Copied!' : 'Copy Link'}
    </button>
  );
}
