import { Link } from 'react-router';
import { getMailConnections } from '#core/services/mailConnections.ts';
import { TextField } from '#ui/forms/TextField.tsx';
import { useRequest } from '#ui/loading/useRequest.ts';
import { type ClientForm, LABELS } from '../clientForm.ts';

interface EmailWatcherProps {
  readonly opened: ClientForm;
  readonly form: ClientForm;
  readonly onChange: (changes: Partial<ClientForm>) => void;
}

const hasSenders = ({ watch_emails: emails, watch_domains: domains }: ClientForm) => Boolean((emails + domains).trim());

/** Whose mail counts as the client's. Without a mailbox there is none to watch. */
export function EmailWatcher({ opened, form, onChange }: EmailWatcherProps) {
  const { data, isLoading } = useRequest('mailboxes', getMailConnections);

  if (data?.connections.length || hasSenders(form) || hasSenders(opened)) {
    const text = (name: 'watch_emails' | 'watch_domains', placeholder: string, hint?: string) => (
      <TextField
        name={name}
        label={LABELS[name]}
        placeholder={placeholder}
        hint={hint}
        rows={2}
        value={form[name]}
        onChange={(typed) => onChange({ [name]: typed })}
      />
    );
    return (
      <section className="flex flex-col gap-2.5">
        <div>
          <h3 className="text-14 font-semibold">Email watcher</h3>
          <p className="text-12 text-ink-3">
            Which senders count as this client. Their mail surfaces in your Inbox so it never slips past you.
          </p>
        </div>
        {text('watch_emails', 'sam@client.example, accounts@client.example')}
        {text(
          'watch_domains',
          'client.example, shop.example',
          'Whole domains match every sender there. Generic domains such as gmail.com are ignored.',
        )}
      </section>
    );
  }
  if (isLoading) return null;
  return (
    <p className="text-ink-2">
      Want a nudge when a client's email goes unanswered?{' '}
      <Link to="/settings?tab=connections" className="text-primary-ink">
        Connect a mailbox
      </Link>{' '}
      to turn on the email watcher.
    </p>
  );
}
