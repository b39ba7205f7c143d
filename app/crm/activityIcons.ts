import {
  ArrowRightLeft,
  type LucideIcon,
  Mail,
  MessageCircle,
  MessageSquare,
  NotebookPen,
  Phone,
  Presentation,
} from 'lucide-react';
import type { LeadActivity } from '#core/records/lead.ts';

/** Ways to reach a lead, and what else stands in its history. */
export const activityIcons: Readonly<Record<LeadActivity['type'], LucideIcon>> = {
  call: Phone,
  sms: MessageSquare,
  whatsapp: MessageCircle,
  email: Mail,
  meeting: Presentation,
  note: NotebookPen,
  status_change: ArrowRightLeft,
};
