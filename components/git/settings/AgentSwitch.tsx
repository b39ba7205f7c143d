/*
 * Shows a checkbox for the agent and saves each change through the desktop bridge. The box follows
 * its own state, which changes only after a successful save, so a failed one leaves it as it was.
 */
import { useState } from 'react';
import { desktopBridge } from '#core/desktop/desktopBridge.ts';
import { Checkbox } from '#ui/forms/Checkbox.tsx';
import { DescribedChoice } from '#ui/forms/DescribedChoice.tsx';
import { resetClaudeEnabledCache } from '../useClaudeEnabled.ts';
import { saveInDesktop } from './saveInDesktop.ts';

/** Whether tasks offer the agent that works on this machine. */
export function AgentSwitch({ isEnabled }: { readonly isEnabled: boolean }) {
  // The prop gives only the first value; afterwards the saved choices count.
  const [isOn, setIsOn] = useState(isEnabled);

  async function change(next: boolean) {
    const success = next ? 'AI Assistant enabled' : 'AI Assistant disabled';
    // Undefined without a bridge; saveInDesktop gets the request either way and decides what it
    // amounts to.
    const request = desktopBridge()?.claudeSetEnabled?.(next);
    if (!(await saveInDesktop(request, success, 'Failed to save setting'))) return;
    setIsOn(next);
    // Only after the save, so that the next reading of the setting can find the new value.
    resetClaudeEnabledCache();
  }

  return (
    <DescribedChoice
      id="claude_enabled"
      title="Enable Claude Code AI"
      description="When enabled, the AI button appears on tasks for admin users. Requires Claude Code CLI installed locally."
    >
      <Checkbox
        id="claude_enabled"
        aria-describedby="claude_enabled_text"
        checked={isOn}
        onChange={(event) => void change(event.target.checked)}
      />
    </DescribedChoice>
  );
}
