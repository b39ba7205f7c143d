import { useId, useRef, useState } from 'react';
import { useEmptiedForm } from '#components/vault/drafts/useEmptiedForm.ts';
import { explained } from '#core/api/explained.ts';
import type { CoinbaseStatus } from '#core/records/coinbase.ts';
import { inShownCompany } from '#core/session/inShownCompany.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { InputLabel } from '#ui/forms/InputLabel.tsx';
import { TextArea } from '#ui/forms/TextArea.tsx';
import { TextInput } from '#ui/forms/TextInput.tsx';
import { useUnsavedChangesGuard } from '#ui/hooks/useUnsavedChangesGuard.ts';
import { Spinner } from '#ui/loading/Spinner.tsx';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastError, toastSuccess } from '#ui/toasts/toasts.ts';
import { connectCoinbaseOnce } from './connectCoinbaseOnce.ts';

interface CoinbaseFormProps {
  readonly onConnected: (found: Partial<CoinbaseStatus>) => void;
}

/** It is no text for people, and some browsers send what they check to a server. */
const UNAIDED = { autoComplete: 'off', autoCorrect: 'off', autoCapitalize: 'none', spellCheck: false } as const;

/** Takes a key, which stays in its fields: neither the state nor the markup holds it. */
export function CoinbaseForm({ onConnected }: CoinbaseFormProps) {
  const { getItem } = useAppContext();
  const form = useRef<HTMLFormElement>(null);
  const secretField = useRef<HTMLTextAreaElement>(null);
  const id = useId();
  const [isTyped, setIsTyped] = useState(false);
  const [isConnecting, setIsConnecting] = useState(false);
  useEmptiedForm(form);
  useUnsavedChangesGuard(isTyped);

  const connect = async () => {
    const { key, secret, label } = readTyped(form.current!);
    if (!secret) {
      secretField.current!.focus();
      return toastError('Paste your Coinbase key file, or the secret.');
    }
    setIsConnecting(true);
    const credentials = { api_key: key || secret, api_secret: secret, ...(label && { label }) };
    const answer = await inShownCompany(getItem('userData'), () => connectCoinbaseOnce(credentials));
    setIsConnecting(false);
    if (!answer.success) return toastFailure(explained(answer), "Couldn't connect Coinbase.");
    toastSuccess(answer.found ? 'Coinbase is connected already.' : 'Coinbase connected.');
    onConnected(answer.found ?? { connected: true, label: label || null });
  };

  return (
    <form
      ref={form}
      noValidate
      autoComplete="off"
      className="grid gap-4"
      onChange={({ currentTarget }) => setIsTyped(Object.values(readTyped(currentTarget)).some(Boolean))}
      onSubmit={(event) => {
        event.preventDefault();
        if (!isConnecting) void connect();
      }}
    >
      <div>
        <InputLabel htmlFor={`${id}-key`}>API key, or key name</InputLabel>
        <TextInput
          {...UNAIDED}
          id={`${id}-key`}
          name="key"
          readOnly={isConnecting}
          className="font-mono"
          placeholder="organizations/…/apiKeys/…"
        />
      </div>
      <div>
        <InputLabel htmlFor={`${id}-secret`}>API secret, or private key</InputLabel>
        <TextArea
          {...UNAIDED}
          ref={secretField}
          id={`${id}-secret`}
          name="secret"
          rows={4}
          readOnly={isConnecting}
          className="font-mono"
          placeholder={'-----BEGIN EC PRIVATE KEY-----\n…'}
        />
      </div>
      <div>
        <InputLabel htmlFor={`${id}-label`}>Label (optional, so you can tell accounts apart)</InputLabel>
        <TextInput
          id={`${id}-label`}
          name="label"
          autoComplete="off"
          readOnly={isConnecting}
          placeholder="Business account"
        />
      </div>
      <button
        type="submit"
        className="tlm-btn btn-primary justify-self-start"
        aria-busy={isConnecting}
        aria-disabled={isConnecting}
      >
        {isConnecting && <Spinner size="sm" />}
        {isConnecting ? 'Connecting…' : 'Connect'}
      </button>
    </form>
  );
}

function readTyped(form: HTMLFormElement) {
  const fields = new FormData(form);
  const typed = (name: string) => String(fields.get(name) ?? '').trim();
  return { key: typed('key'), secret: typed('secret'), label: typed('label') };
}
