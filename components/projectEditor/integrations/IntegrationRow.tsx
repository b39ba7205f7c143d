/*
 * Shows one integration as a card with its switch, address, key and recent activity. What is
 * displayed comes from the props, and changes go up through callbacks to the list, which passes
 * the new values down again. The row itself sends only the switching on and off; the other actions
 * are left to the menu, which receives the same props. The copy button for the key works while the
 * key is masked.
 */
import { Check, X } from 'lucide-react';
import { type ReactNode, type Ref, useState } from 'react';
import { now, readInstant } from '#core/lib/time.ts';
import type { ProjectIntegration } from '#core/records/integration.ts';
import { updateIntegration } from '#core/services/integrations.ts';
import { CopyButton } from '#ui/forms/CopyButton.tsx';
import { MaskedText } from '#ui/forms/MaskedText.tsx';
import { RevealButton } from '#ui/forms/RevealButton.tsx';
import { ToggleSwitch } from '#ui/forms/ToggleSwitch.tsx';
import { rowLabel } from '#ui/lists/rowLabel.ts';
import { copyWithToast } from '#ui/toasts/copyWithToast.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastSuccess } from '#ui/toasts/toasts.ts';
import { IntegrationMenu } from './IntegrationMenu.tsx';
import { typeLabel } from './integrationTypes.ts';
import { RecentActivity } from './RecentActivity.tsx';

/**
 * Shared with the menu, which takes all of these props except ref.
 */
export interface IntegrationRowProps {
  readonly ref?: Ref<HTMLLIElement>;
  readonly integration: ProjectIntegration;
  /** Its key is in clear. */
  readonly isRevealed: boolean;
  /**
   * Gets the wanted state, not a request to flip it, so the menu can ask for true whether or not
   * the key is already shown.
   */
  readonly onReveal: (isRevealed: boolean) => void;
  /** Takes over what the server has stored. */
  readonly onChange: (changes: Partial<ProjectIntegration>) => void;
  readonly onDelete: () => void;
  /** More requests may have come in. */
  readonly onActivity: () => Promise<void>;
}

/** One integration with its address and key, and what came through it lately. */
export function IntegrationRow({ ref, ...props }: IntegrationRowProps) {
  const { integration, isRevealed, onReveal, onChange, onActivity } = props;
  const { id, name, type, is_active, webhook_url, api_key, requests_count, last_request_at } = integration;
  // True while a switch request is under way; the toggle is then marked busy and further clicks
  // are ignored.
  const [isSwitching, setIsSwitching] = useState(false);
  // Empty for an integration without a last request, and the "Last used" part is then left out.
  const lastUsed = readInstant(last_request_at);

  // The switch moves only after the server has agreed, so a failure needs no undoing. Until this
  // call ends, is_active is the value from before the click: if it was true, false is sent, the
  // toast says "disabled" and false goes to the list.
  async function toggle() {
    // A second click during the wait would send the same value again, since is_active has not
    // changed yet.
    if (isSwitching) return;
    setIsSwitching(true);
    const answer = await updateIntegration(id, { is_active: !is_active });
    // Done before the answer is examined, so the switch can be used again after a failure too.
    setIsSwitching(false);
    if (!answer.success) return toastFailure(answer, 'Failed to update integration');
    toastSuccess(is_active ? 'Integration disabled' : 'Integration enabled');
    onChange({ is_active: !is_active });
  }

  // Repeats the state as a shape next to the switch. That part is hidden from screen readers, as
  // the switch already tells them.
  const Mark = is_active ? Check : X;
  return (
    <li ref={ref} tabIndex={-1} className="tlm-card p-4">
      <div className="flex items-start gap-x-3">
        <div className="flex min-w-0 flex-1 flex-wrap items-center gap-x-2">
          <h3 className={`text-14 font-semibold wrap-anywhere ${is_active ? '' : 'text-ink-3'}`}>{name}</h3>
          <span className="tlm-badge badge-plain">{typeLabel(type)}</span>
        </div>
        <span className="flex items-center gap-2 text-ink-2">
          <ToggleSwitch
            isChecked={is_active}
            aria-label={rowLabel('Active', name)}
            aria-busy={isSwitching}
            onToggle={() => void toggle()}
          />
          <span className="inline-flex min-w-18 items-center gap-1" aria-hidden="true">
            <Mark className="tlm-i tlm-i-14" />
            {is_active ? 'Active' : 'Inactive'}
          </span>
        </span>
        <IntegrationMenu {...props} />
      </div>
      <p className="text-12 text-ink-3">
        {requests_count} {requests_count === 1 ? 'request' : 'requests'}
        {lastUsed && ` • Last used ${lastUsed.from(now())}`}
      </p>
      <dl className="my-2">
        <Value term="Webhook:" value={<code className="wrap-anywhere">{webhook_url}</code>}>
          <CopyButton
            label="Webhook URL"
            subject={name}
            value={webhook_url}
            copy={(text) => copyWithToast(text, 'Webhook URL copied to clipboard')}
          />
        </Value>
        <Value term="API Key:" value={<MaskedText value={api_key} isRevealed={isRevealed} dots={32} />}>
          <RevealButton label="API Key" subject={name} isRevealed={isRevealed} onToggle={() => onReveal(!isRevealed)} />
          <CopyButton
            label="API Key"
            subject={name}
            value={api_key}
            copy={(text) => copyWithToast(text, 'API Key copied to clipboard')}
          />
        </Value>
      </dl>
      <RecentActivity integration={integration} onRefresh={onActivity} />
    </li>
  );
}

/**
 * Describes one line of the definition list, with the buttons passed as children.
 */
interface ValueProps {
  readonly term: string;
  readonly value: ReactNode;
  /** What can be done with it. */
  readonly children: ReactNode;
}

/**
 * Puts term, value and buttons into one line. In a narrow container the term spans both columns
 * and moves above the value. The value column may shrink to 0, so a long address wraps instead of
 * pushing the buttons out.
 */
function Value({ term, value, children }: ValueProps) {
  return (
    <div className="grid min-h-8 grid-cols-[72px_minmax(0,1fr)_auto] items-center gap-x-2 py-0.5 @max-lg:grid-cols-[minmax(0,1fr)_auto]">
      <dt className="text-12 text-ink-3 @max-lg:col-span-2">{term}</dt>
      <dd className="min-w-0 overflow-hidden rounded-chip bg-fill px-2 py-1 font-mono text-12">{value}</dd>
      <dd className="flex min-w-14 justify-end pointer-coarse:min-w-18 pointer-coarse:gap-2">{children}</dd>
    </div>
  );
}
