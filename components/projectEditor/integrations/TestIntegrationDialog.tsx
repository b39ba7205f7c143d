/*
 * Fetches a sample curl command for an integration, copies it, and shows it with the key masked.
 * The request function does the copying too, and the note under the command depends on how that
 * went. On screen the key after the X-API-Key header becomes as many dots as it has characters,
 * nine for 'first-key', until it is revealed. The clipboard gets the full command either way.
 */
import { useState } from 'react';
import { copyText } from '#core/lib/copyText.ts';
import { testIntegration } from '#core/services/integrations.ts';
import { FormDialog } from '#ui/dialogs/FormDialog.tsx';
import { CopyButton } from '#ui/forms/CopyButton.tsx';
import { RevealButton } from '#ui/forms/RevealButton.tsx';
import { Loaded } from '#ui/loading/Loaded.tsx';
import { Spinner } from '#ui/loading/Spinner.tsx';
import { useRequest } from '#ui/loading/useRequest.ts';
import { toastSuccess } from '#ui/toasts/toasts.ts';
import type { IntegrationDialogProps } from './IntegrationMenu.tsx';

/** The key, in the header that carries it. */
const KEY = /(?<=X-API-Key:\s*)[^\s'"]+/i;

/** A command that posts a sample, on the clipboard already. */
export function TestIntegrationDialog({ integration: { id }, onClose }: Omit<IntegrationDialogProps, 'onChange'>) {
  // Starts as false, so a refused copy needs no state of its own.
  const [isCopied, setIsCopied] = useState(false);
  const [isRevealed, setIsRevealed] = useState(false);
  const request = useRequest(String(id), async (signal) => {
    const answer = await testIntegration(id);
    // An aborted request neither shows a toast nor overwrites the clipboard.
    if (answer.success && !signal.aborted) {
      toastSuccess('Test payload generated');
      // Awaited before the answer is returned, so the outcome is known when the command is first
      // drawn. Otherwise the note about copying by hand could flash up although the copy succeeds.
      setIsCopied(await copyText(answer.curl_example));
    }
    return answer;
  });
  return (
    <FormDialog title="Test Integration" className="w-[600px]" isChanged={false} cancelLabel="Close" onClose={onClose}>
      <Loaded request={request} skeleton={<Spinner size="lg" />} failureText="Failed to generate test">
        {({ curl_example }) => (
          <>
            <p>Use this curl command to test your integration:</p>
            <div className="rounded-control bg-fill">
              <div className="flex justify-end gap-1 px-2 pt-2">
                <RevealButton label="API Key" isRevealed={isRevealed} onToggle={() => setIsRevealed(!isRevealed)} />
                <CopyButton label="Command" value={curl_example} />
              </div>
              <pre className="tlm-scrollbar overflow-x-auto px-3 pb-3 font-mono text-12">
                {isRevealed ? curl_example : curl_example.replace(KEY, (key) => '•'.repeat(key.length))}
              </pre>
            </div>
            <p className="text-ink-3">
              {isCopied
                ? 'The command has been copied to your clipboard.'
                : "The browser didn't allow copying. Show the key, then mark the command and copy it by hand."}
            </p>
          </>
        )}
      </Loaded>
    </FormDialog>
  );
}
