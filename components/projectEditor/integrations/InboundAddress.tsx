/*
 * Shows the mail address of a project in a read-only field with a copy button beside it. A click
 * into the field selects the whole address, which leaves a way to copy it by hand.
 */
import { useCopied } from '#ui/hooks/useCopied.ts';
import { PaneHead } from '../PaneHead.tsx';

/** The address that makes tasks of mails. */
export function InboundAddress({ address }: { readonly address: string }) {
  // The flag only swaps the button text; the button's minimum width keeps the field beside it from
  // shifting between "Copy" and "Copied".
  const [isCopied, copy] = useCopied();
  return (
    <section aria-label="Email this project">
      <PaneHead
        title="Email this project"
        text="Anything sent here becomes a task in this project. The subject becomes the title and the sender owns it. Paste it into a contact card, or forward to it from a mail rule."
      />
      <div className="my-2 flex max-w-160 gap-2">
        <input
          readOnly
          aria-label="Address of this project"
          className="tlm-form-input input-sm font-mono"
          value={address}
          onClick={(event) => event.currentTarget.select()}
        />
        <button type="button" className="tlm-btn btn-secondary min-w-18 flex-none" onClick={() => void copy(address)}>
          {isCopied ? 'Copied' : 'Copy'}
        </button>
      </div>
      <p className="text-12 text-ink-3">
        Only people who can already reach this project can file into it, so the address is not a way in on its own.
      </p>
    </section>
  );
}
