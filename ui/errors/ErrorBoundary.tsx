import { Component, type ErrorInfo, type ReactNode } from 'react';
import { desktopBridge } from '#core/desktop/desktopBridge.ts';
import { leaveOutOfConsoleReports } from '#core/errors/installConsoleErrorHook.ts';
import { isChunkLoadError } from '#core/errors/isChunkLoadError.ts';
import { reportBrokenArea } from '#core/errors/reportBrokenArea.ts';
import { CrashDialog } from './CrashDialog.tsx';

interface Props {
  readonly children: ReactNode;
  /** Names the area in reports. */
  readonly label?: string;
  readonly onError?: (error: unknown, info: ErrorInfo) => void;
  /** What to show when the area stays broken; `reset` tries it again. */
  readonly fallback?: (failure: { readonly error: unknown; readonly reset: () => void }) => ReactNode;
  /** Runs when the person closes the crash dialog, which appears for those who give this and no `fallback`. */
  readonly onReset?: () => void;
  readonly fallbackTitle?: string;
  readonly fallbackMessage?: string;
}

interface State {
  readonly hasError: boolean;
  readonly error?: unknown;
}

/** Keeps a failure of one area from taking down the rest: tries the area again once, then shows a fallback. */
export class ErrorBoundary extends Component<Props, State> {
  override state: State = { hasError: false };
  private retryCount = 0;
  private checkedForUpdate = false;

  static getDerivedStateFromError(error: unknown): State {
    leaveOutOfConsoleReports(error);
    return { hasError: true, error };
  }

  override componentDidCatch(error: unknown, info: ErrorInfo): void {
    const { label, onError } = this.props;
    const componentStack = info.componentStack ?? '';
    console.error(label ? `[ErrorBoundary:${label}]` : '[ErrorBoundary]', error, componentStack);
    try {
      onError?.(error, info);
    } catch (failure) {
      console.error('[ErrorBoundary] onError failed:', failure);
    }
    if (isChunkLoadError(error)) return;
    void reportBrokenArea(label || 'app', error, componentStack);
    if (this.retryCount === 0) {
      this.retryCount = 1;
      this.reset();
    } else if (!this.checkedForUpdate) {
      this.checkedForUpdate = true;
      void checkForUpdate();
    }
  }

  readonly reset = (): void => {
    this.setState({ hasError: false, error: undefined });
  };

  private readonly close = (): void => {
    this.reset();
    this.props.onReset?.();
  };

  override render(): ReactNode {
    const { error, hasError } = this.state;
    const { children, fallback, onReset, fallbackTitle, fallbackMessage } = this.props;
    if (!hasError) return children;
    if (this.retryCount === 0 && !isChunkLoadError(error)) return null; // about to be tried again
    if (fallback) return fallback({ error, reset: this.reset });
    if (!onReset) return null;
    return (
      <CrashDialog
        title={fallbackTitle || 'This part of the app is broken'}
        message={fallbackMessage || 'The error has already been reported. This will be fixed in the next app update.'}
        onClose={this.close}
      />
    );
  }
}

/** A newer release may have the cure. */
async function checkForUpdate(): Promise<void> {
  try {
    await desktopBridge()?.checkForUpdate?.();
  } catch {
    // The desktop program looks for updates by itself, too.
  }
}
