import { existsSync, mkdirSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import type { Display } from '../host/platform.ts';
import { type DevTools, quietly, startChromium } from './devTools.ts';
import { productName, userData } from './program.ts';

/** A page with a window of its own. */
export interface Tab {
  readonly id: string;
  readonly devTools: DevTools;
  /** Calls back with each frame of another site that its page shows: those have tools of their own. */
  followFrames(onFrame: (devTools: DevTools) => void): void;
  readonly closed: Promise<void>;
}

interface Browser {
  readonly devTools: DevTools;
  /** The one that opened with the browser. */
  readonly firstTab: Tab;
  readonly displays: readonly Display[];
  readonly ended: Promise<void>;
}

let running: Browser | undefined;

export function browser(): Browser {
  if (!running) throw new Error('This works only after app.whenReady()');
  return running;
}

/** `onOpened` gets each tab that a page opens. It stands still until it is sent "Runtime.runIfWaitingForDebugger". */
export async function startBrowser(onOpened: (tab: Tab) => void): Promise<void> {
  const { devTools, devToolsOf, ended } = startChromium(process.env.CHROMIUM ?? 'chromium', flags());
  const closings = new Map<string, () => void>();
  const followFrames = (parent: DevTools, onFrame: (devTools: DevTools) => void): void => {
    parent.on('Target.attachedToTarget', ({ sessionId }) => {
      const frame = devToolsOf(sessionId);
      onFrame(frame);
      followFrames(frame, onFrame);
      quietly(frame.send('Runtime.runIfWaitingForDebugger'));
    });
    const filter = [{ type: 'iframe' }];
    quietly(
      // A frame waits, too: a link that is pressed before its tools listen would open nothing.
      parent.send('Target.setAutoAttach', { autoAttach: true, waitForDebuggerOnStart: true, flatten: true, filter }),
    );
  };
  const openTab = (sessionId: string, id: string, tools = devToolsOf(sessionId)): Tab => ({
    id,
    devTools: tools,
    followFrames: (onFrame) => followFrames(tools, onFrame),
    closed: Promise.race([ended, new Promise<void>((closed) => closings.set(sessionId, closed))]),
  });

  const firstTab = await new Promise<Tab>((opened) => {
    let take = (tab: Tab) => {
      take = onOpened;
      opened(tab);
    };
    devTools.on('Target.attachedToTarget', ({ sessionId, targetInfo }) =>
      take(openTab(sessionId, targetInfo.targetId)),
    );
    devTools.on('Target.detachedFromTarget', ({ sessionId }) => closings.get(sessionId)?.());
    void devTools.send('Target.setAutoAttach', {
      autoAttach: true,
      waitForDebuggerOnStart: true,
      flatten: true,
      filter: [{ type: 'page' }],
    });
  });
  const { screenInfos } = await firstTab.devTools.send('Emulation.getScreenInfos');
  const displays = screenInfos.map((screen) => ({
    bounds: { x: screen.left, y: screen.top, width: screen.width, height: screen.height },
    workArea: { x: screen.availLeft, y: screen.availTop, width: screen.availWidth, height: screen.availHeight },
  }));
  running = { devTools, firstTab, displays, ended };
}

function flags(): string[] {
  return [
    `--app=data:text/html,<title>${productName}</title>`,
    `--user-data-dir=${profile()}`,
    `--class=${productName}`,
    '--test-type', // no strip that warns of the other flags
    '--no-first-run',
    '--no-default-browser-check',
    '--disable-background-networking',
    '--disable-component-update',
    '--disable-popup-blocking', // the program itself decides
    '--disable-quic',
    '--disable-sync',
    // The first would hold requests to servers on this machine until somebody allows them.
    '--disable-features=LocalNetworkAccessChecks,BackForwardCache,Translate',
    '--password-store=basic',
    ...process.argv.filter((argument) => argument.startsWith('--remote-debugging-port=')),
    ...(process.getuid?.() === 0 ? ['--no-sandbox'] : []), // Chromium refuses to start for root otherwise
  ];
}

/** The browser's own folder. It starts with the offer to keep passwords switched off, which Electron does not have. */
function profile(): string {
  const folder = join(userData, 'chromium');
  const preferences = join(folder, 'Default/Preferences');
  if (!existsSync(preferences)) {
    mkdirSync(join(folder, 'Default'), { recursive: true });
    writeFileSync(preferences, JSON.stringify({ credentials_enable_service: false }));
  }
  return folder;
}
