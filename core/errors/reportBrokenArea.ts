import { desktopBridge } from '../desktop/desktopBridge.ts';
import { formatBreadcrumbs } from './breadcrumbs.ts';
import { errorMessage } from './errorText.ts';
import { platformLabel } from './platformLabel.ts';
import { redactText } from './redact.ts';
import { sendReport } from './sendReport.ts';

/**
 * Tells the support team that an area of the page failed to draw, signed in or not: once for each area and message in
 * the browser tab. Never rejects.
 */
export async function reportBrokenArea(area: string, error: unknown, componentStack: string): Promise<void> {
  try {
    const message = errorMessage(error);
    if (isReported(`${area}:${redactText(message).slice(0, 120)}`)) return;
    await sendReport([
      `Platform: ${platformLabel(await desktopVersion())}`,
      `[${area}] ${message}`,
      (error as { stack?: string } | null | undefined)?.stack ?? '',
      formatBreadcrumbs(),
      componentStack && `Component stack:${componentStack}`,
    ]);
  } catch {
    // A report that fails has nobody to tell.
  }
}

/** Notes the report in the tab; without its storage every failure counts as the first. */
function isReported(report: string): boolean {
  const key = `__tlm_err_${report}`;
  try {
    if (sessionStorage.getItem(key)) return true;
    sessionStorage.setItem(key, '1');
  } catch {
    // Storage is refused or full.
  }
  return false;
}

async function desktopVersion(): Promise<string | undefined> {
  try {
    return await desktopBridge()?.getAppVersion?.();
  } catch {
    return undefined;
  }
}
