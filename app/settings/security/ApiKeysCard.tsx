/*
 * Loads the person's API keys and shows them below the form that makes new ones. One request feeds
 * both, and the form and each row get its `reload`, so that a key made or revoked leads to a fresh
 * list from the server. The list is asked for again when the person returns, too.
 */
import { KeyRound } from 'lucide-react';
import { useRef } from 'react';
import { getApiTokens } from '#core/services/apiTokens.ts';
import { useRefetchOnReturn } from '#ui/hooks/useRefetchOnReturn.ts';
import { useFocusInPlace } from '#ui/lists/useFocusInPlace.ts';
import { Loaded } from '#ui/loading/Loaded.tsx';
import { SkeletonRows } from '#ui/loading/SkeletonRows.tsx';
import { useRequest } from '#ui/loading/useRequest.ts';
import { SettingsCard } from '#ui/SettingsCard.tsx';
import { NoneYet } from '../NoneYet.tsx';
import { ApiKeyRow } from './ApiKeyRow.tsx';
import { NewApiKey } from './NewApiKey.tsx';
import { withReason } from './withReason.ts';

/** The person's own keys for programs that act in their name. */
export function ApiKeysCard() {
  const keys = useRequest('keys', async (signal) => {
    const answer = await getApiTokens(signal);
    // What `withReason` gives is spread last, so a message in it replaces the general one.
    return answer.success ? answer : { message: 'Failed to load API keys', ...withReason(answer) };
  });
  useRefetchOnReturn(() => void keys.reload());
  // Null while the skeleton, a failure or the "none yet" text stands where the list would be.
  const list = useRef<HTMLUListElement>(null);
  // Gets the loaded data along with the list, since rows come and go with it. What it returns is
  // spread onto the `ul`.
  const focus = useFocusInPlace(list, keys.data);
  // `NewApiKey` stands outside `Loaded`, so it is there while the keys are loading or could not be
  // loaded; until then it is given an empty list.
  return (
    <SettingsCard
      overline="Connections"
      title="API Keys"
      Icon={KeyRound}
      text="The CLI, the MCP connector, and API keys are all doors into Tallowmere from the outside. Issue labeled keys for CLI tools, automation scripts, and integrations — each key authenticates as you with your full access, and you can revoke any of them at any time."
    >
      {/* Takes the focus when a row goes, or the new key. */}
      <div tabIndex={-1} className="outline-none">
        <NewApiKey keys={keys.data?.tokens ?? []} onChanged={keys.reload} />
        <div className="mt-3">
          <Loaded request={keys} skeleton={<SkeletonRows count={2} height={44} className="gap-2" />}>
            {({ tokens }) =>
              tokens.length === 0 ? (
                <NoneYet>No API keys yet. Create one above to use the API or CLI tools.</NoneYet>
              ) : (
                <ul ref={list} {...focus} aria-label="API keys" className="divide-y divide-line">
                  {tokens.map((key) => (
                    <ApiKeyRow key={key.id} apiKey={key} onChanged={keys.reload} />
                  ))}
                </ul>
              )
            }
          </Loaded>
        </div>
      </div>
      <p className="mt-3 text-12 leading-[18px] text-ink-3">
        Setting up the MCP server or another integration that uses a key? See <b>Settings → Integrations</b>.
      </p>
    </SettingsCard>
  );
}
