/*
 * Explains how to connect an MCP client: numbered steps, then the config to paste, with a button
 * that copies it. The text shown and the text copied are the same string, made from the address of
 * the API. Nothing is sent or stored here; the person adds the key by hand.
 */
import { Copy, Plug } from 'lucide-react';
import { copyText } from '#core/lib/copyText.ts';
import { settings, wholeAddress } from '#core/settings.ts';
import { SettingsCard } from '#ui/SettingsCard.tsx';
import { toastError, toastSuccess } from '#ui/toasts/toasts.ts';
import { mcpConfig } from './mcpConfig.ts';

/**
 * The order counts: each step is numbered by its place, and the last one needs the key from the
 * first. The list is fixed, so the index can serve as the React key.
 */
const STEPS = [
  <>
    Create an API key under <b>Settings → Security → API Keys</b> and copy it.
  </>,
  // No name that a stranger could register meanwhile.
  <>
    Install once: <code>{'npm install -g <package>'}</code>, with the address that you were given for it in place of{' '}
    <code>{'<package>'}</code>.
  </>,
  <>
    Add this to your client's config (for Claude Desktop: <code>claude_desktop_config.json</code>), set the path + paste
    your key, then restart the client.
  </>,
];

/** How programs outside read the workspace in the person's name. */
export default function IntegrationSettings() {
  // new URL throws on a relative address, hence wholeAddress first. Of the result only scheme,
  // host and port are used: a path such as /api is dropped.
  const config = mcpConfig(new URL(wholeAddress(settings.API_BASE)).origin);

  const copy = async () => {
    // When copying fails, the config is still on the page, where it can be selected by hand as the
    // toast says.
    if (await copyText(config)) toastSuccess('MCP config copied');
    else toastError("Couldn't copy — select and copy manually.");
  };

  // The Copy button is placed beside the scrolling block, not in it, so it keeps its corner when a
  // long line is scrolled sideways.
  return (
    <SettingsCard
      title="MCP Server (Claude Desktop, etc.)"
      Icon={Plug}
      text="Connect an AI client to your Tallowmere so it can read your projects, tasks, and clients on your behalf. It runs as you (your access only) and is read-only."
    >
      <ol className="mb-4 [&_code]:rounded-[4px] [&_code]:bg-canvas [&_code]:px-1.5 [&_code]:py-0.5 [&_code]:font-mono [&_code]:text-12 [&_code]:wrap-anywhere">
        {STEPS.map((step, at) => (
          <li key={at} className="flex gap-3 py-1.5">
            <span
              aria-hidden="true"
              className="grid size-5 flex-none place-items-center rounded-full bg-fill text-11 font-semibold text-ink-2"
            >
              {at + 1}
            </span>
            <span className="min-w-0">{step}</span>
          </li>
        ))}
      </ol>
      <div className="relative">
        <pre
          // oxlint-disable-next-line jsx-a11y/no-noninteractive-tabindex -- it scrolls, by the keyboard too
          tabIndex={0}
          role="region"
          aria-label="MCP config"
          className="tlm-scrollbar overflow-x-auto rounded-control bg-canvas px-4 py-3 font-mono text-12 leading-[18px] text-ink-2"
        >
          {config}
        </pre>
        <button
          type="button"
          className="tlm-btn btn-secondary btn-sm absolute top-2 right-2"
          onClick={() => void copy()}
        >
          <Copy className="tlm-i tlm-i-14" />
          Copy
        </button>
      </div>
      <p className="mt-3 text-12 leading-[18px] text-ink-3">
        Read-only for now (lists clients, projects, and tasks). Revoke access any time by revoking the key under
        Security.
      </p>
    </SettingsCard>
  );
}
