import type { Plugin } from 'vite';
import type { Settings } from '../core/settings.ts';

/** Writes the policy into the page itself, so that it holds wherever the bundle is served from. */
export function contentSecurityPolicy(settings: Settings): Plugin {
  return {
    name: 'content-security-policy',
    apply: 'build',
    transformIndexHtml: () => [
      {
        tag: 'meta',
        attrs: { 'http-equiv': 'Content-Security-Policy', content: policy(settings) },
        injectTo: 'head-prepend',
      },
    ],
  };
}

function policy(settings: Settings): string {
  const api = originOf(settings.API_BASE);
  const socket = originOf(settings.SOCKET_BASE);
  const files = originOf(settings.CHAT_FILES_BASE);
  const rules: Record<string, readonly (string | undefined)[]> = {
    'default-src': ["'self'"],
    'script-src': ["'self'"],
    // The only element that may hold styles is the one by which html2canvas hides what it has drawn already.
    'style-src': ["'self'", "'sha256-UP0QZg7irvSMvOBz9mH2PIIE28+57UiavRfeVea0l3g='"],
    // Formatted text that people write carries colours and sizes in style attributes.
    'style-src-attr': ["'unsafe-inline'"],
    'img-src': ["'self'", 'data:', 'blob:', 'https:', files],
    'media-src': ["'self'", 'blob:', files],
    'font-src': ["'self'"],
    'connect-src': ["'self'", api, socket, socket?.replace(/^http/, 'ws'), files],
    'worker-src': ["'self'", 'blob:'],
    'frame-src': ["'self'", 'blob:', 'https:'],
    'object-src': ["'none'"],
    'base-uri': ["'self'"],
    'form-action': ["'self'"],
  };
  return Object.entries(rules)
    .map(([name, sources]) => [name, ...new Set(sources.filter(Boolean))].join(' '))
    .join('; ');
}

function originOf(address: string): string | undefined {
  return address.startsWith('http') ? new URL(address).origin : undefined;
}
