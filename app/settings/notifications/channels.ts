import { Mail, Smartphone } from 'lucide-react';

/** How people are told, in the order of the columns. */
export const CHANNELS = [
  { channel: 'push', name: 'Push', Icon: Smartphone, hint: 'Push notification (mobile app)' },
  { channel: 'email', name: 'Email', Icon: Mail, hint: 'Email notification' },
] as const;
