import { getApiTokens } from '#core/services/apiTokens.ts';
import { useRefetchOnReturn } from '#ui/hooks/useRefetchOnReturn.ts';
import { Loaded } from '#ui/loading/Loaded.tsx';
import { Spinner } from '#ui/loading/Spinner.tsx';
import { useRequest } from '#ui/loading/useRequest.ts';
import { SettingsCard } from '#ui/SettingsCard.tsx';
import { ApiKeyRow } from './ApiKeyRow.tsx';
import { NewApiKey } from './NewApiKey.tsx';
import { withReason } from './withReason.ts';

/** The person's own keys for programs that act in their name. */
export function ApiKeysCard() {
  const keys = useRequest('keys', async (signal) => {
    const answer = await getApiTokens(signal);
    return answer.success ? answer : { message: 'Failed to load API keys', ...withReason(answer) };
  });
  useRefetchOnReturn(() => void keys.reload());
  return (
    <SettingsCard
      title="API Keys"
      text="The CLI, the MCP connector, and API keys are all doors into Tallowmere from the outside. Issue labeled keys for CLI tools, automation scripts, and integrations — each key authenticates as you with your full access, and you can revoke any of them at any time."
    >
      <NewApiKey keys={keys.data?.tokens ?? []} onChanged={keys.reload} />
      {/* Takes the focus when a row goes. */}
      <div tabIndex={-1} className="mt-3 outline-none">
        <Loaded request={keys} skeleton={<Spinner />}>
          {({ tokens }) =>
            tokens.length === 0 ? (
              <p className="rounded-control border border-dashed border-line p-4 text-center text-ink-3">
                No API keys yet. Create one above to use the API or CLI tools.
              </p>
            ) : (
              <ul aria-label="API keys" className="divide-y divide-line">
                {tokens.map((key) => (
                  <ApiKeyRow key={key.id} apiKey={key} onChanged={keys.reload} />
                ))}
              </ul>
            )
          }
        </Loaded>
      </div>
      <p className="mt-3 text-12 leading-[18px] text-ink-3">
        Setting up the MCP server or another integration that uses a key? See <b>Settings → Integrations</b>.
      </p>
    </SettingsCard>
  );
}
