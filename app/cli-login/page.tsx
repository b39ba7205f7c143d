import { Check, KeyRound, SquareTerminal } from 'lucide-react';
import { useState } from 'react';
import { Link, Navigate, useSearchParams } from 'react-router';
import { EntryCard } from '#components/entry/EntryCard.tsx';
import { signInPath } from '#core/navigation/signInPath.ts';
import { authorizeCliLogin, type CliLogin, getCliLogin } from '#core/services/cliLogin.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { FailureNotice } from '#ui/loading/FailureNotice.tsx';
import { Loaded } from '#ui/loading/Loaded.tsx';
import { refusalAsAnswer } from '#ui/loading/refusalAsAnswer.ts';
import { Spinner } from '#ui/loading/Spinner.tsx';
import { useRequest } from '#ui/loading/useRequest.ts';

/** Where the command-line tool sends the person who has to let it in. */
export default function CliLoginPage() {
  const id = useSearchParams()[0].get('state') ?? '';
  const { isAuthenticated } = useAppContext().state;
  if (!isAuthenticated) {
    return <Navigate to={signInPath(`/cli-login?${new URLSearchParams({ state: id })}`)} replace />;
  }
  return (
    <EntryCard
      title={
        <span className="flex items-center gap-2">
          <SquareTerminal className="tlm-i tlm-i-24 text-primary-ink" />
          Authorize CLI
        </span>
      }
    >
      {id ? (
        <Request key={id} id={id} />
      ) : (
        <FailureNotice>Missing state parameter. Re-run `tm login` in your terminal.</FailureNotice>
      )}
    </EntryCard>
  );
}

function Request({ id }: { readonly id: string }) {
  const request = useRequest(id, async (signal) =>
    refusalAsAnswer(await getCliLogin(id, signal), 'Auth request not found or expired.'),
  );
  const [step, setStep] = useState<'asking' | 'authorizing' | 'authorized'>('asking');
  const [error, setError] = useState('');

  async function authorize() {
    if (step === 'authorizing') return;
    setStep('authorizing');
    setError('');
    const answer = await authorizeCliLogin(id);
    if (!answer.success) setError(answer.message || 'Authorize failed.');
    setStep(answer.success ? 'authorized' : 'asking');
  }

  if (step === 'authorized') return <Authorized />;
  return (
    <Loaded
      request={request}
      skeleton={
        <p role="status" className="flex items-center gap-2 text-ink-2">
          <Spinner />
          Loading request…
        </p>
      }
    >
      {({ found, refusal = error }) => (
        <>
          {refusal && <FailureNotice>{refusal}</FailureNotice>}
          {found && <Question request={found} isBusy={step === 'authorizing'} onAuthorize={() => void authorize()} />}
        </>
      )}
    </Loaded>
  );
}

interface QuestionProps {
  readonly request: CliLogin;
  readonly isBusy: boolean;
  readonly onAuthorize: () => void;
}

function Question({ request, isBusy, onAuthorize }: QuestionProps) {
  const { userData } = useAppContext().state;
  return (
    <>
      <p className="wrap-anywhere text-ink-2">
        A command-line tool is requesting to sign in as{' '}
        <strong className="font-semibold text-ink">{userData?.email || 'you'}</strong>. Authorize only if you started
        this yourself.
      </p>
      <div className="rounded-control bg-fill px-4 py-3 font-mono text-12 wrap-anywhere">
        <p>Device: {request.device_label}</p>
        <p>From IP: {request.init_ip || 'unknown'}</p>
        <p>Request ID: {request.state.slice(0, 8)}…</p>
      </div>
      <div className="flex gap-2">
        <button type="button" className="tlm-btn btn-primary btn-lg flex-1" aria-busy={isBusy} onClick={onAuthorize}>
          {isBusy ? <Spinner /> : <KeyRound className="tlm-i" />}
          {isBusy ? 'Authorizing…' : 'Authorize'}
        </button>
        <Link to="/projects" className="tlm-btn btn-secondary btn-lg">
          Cancel
        </Link>
      </div>
      <p className="text-12 text-ink-3">
        A new API token will be created under your account (visible in Settings → Security). You can revoke it anytime.
      </p>
    </>
  );
}

function Authorized() {
  return (
    <div role="status" className="flex flex-col items-center gap-1 py-2 text-center">
      <span className="mb-2 grid size-12 place-items-center rounded-full bg-success-tint text-success-ink">
        <Check className="tlm-i tlm-i-24" />
      </span>
      <strong className="text-16 font-semibold">CLI authorized</strong>
      <p className="text-ink-2">
        Return to your terminal — the CLI should complete automatically. You can close this tab.
      </p>
    </div>
  );
}
