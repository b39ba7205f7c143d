import { useEffect, useState } from 'react';
import { desktopBridge } from '#core/desktop/desktopBridge.ts';

/** Undefined when the desktop program could not tell. */
let question: Promise<boolean | undefined> | undefined;
let known: boolean | undefined;

/** Whether this machine offers the Claude Code agent. However many ask, the desktop program is asked once. */
export function useClaudeEnabled(): boolean {
  const [isEnabled, setIsEnabled] = useState(known ?? false);
  useEffect(() => {
    let isGone = false;
    void readEnabled().then((answer = false) => isGone || setIsEnabled(answer));
    return () => {
      isGone = true;
    };
  }, []);
  return isEnabled;
}

/** To be called when the setting has changed: what is shown from then on asks again. */
export function resetClaudeEnabledCache(): void {
  question = undefined;
  known = undefined;
}

async function readEnabled(): Promise<boolean | undefined> {
  const asked = (question ??= askDesktop());
  const answer = await asked;
  if (question !== asked) return answer; // reset meanwhile
  known = answer;
  if (answer === undefined) question = undefined; // the next one tries again
  return answer;
}

async function askDesktop(): Promise<boolean | undefined> {
  try {
    const answer = await desktopBridge()?.claudeGetEnabled?.();
    return answer?.success === true && answer.enabled;
  } catch {
    return undefined;
  }
}
