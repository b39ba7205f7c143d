import { SUPPORT_ROOM } from '#core/records/chat.ts';
import type { Call, Routes } from '../../../call.ts';
import { notifyOfUnread } from '../notifyFollowers.ts';
import { noteRead } from '../chatPlaces.ts';
import type { MessageRow } from '../chatRecords.ts';
import { notifyOfReceipt } from '../receipts.ts';
import { countUnread, isQuiet, unreadMessages } from '../unread.ts';
