// Loaded as one: each is small, and whoever opens one soon opens another.
export { AccountPanel } from './AccountPanel.tsx';
export { CompactPanel } from './CompactPanel.tsx';
export { HelpPanel } from './HelpPanel.tsx';
export { NavGroupPanel } from './NavGroupPanel.tsx';
