import type { ChatPerson, ChatRoom } from '../chatRoom.ts';
import type { Conversation } from '../conversation/conversation.ts';

interface InvoiceChatFacts {
  readonly companyName: string | undefined;
  readonly clientName: string | undefined;
  readonly team: readonly ChatPerson[];
  readonly messages: Conversation['messages'];
}

/** The rooms of an invoice's chat. The client's is there once somebody has written in it. */
export function invoiceRooms({ companyName, clientName, team, messages }: InvoiceChatFacts): readonly ChatRoom[] {
  const [internal = [], client = []] = [messages.get('0'), messages.get('1')];
  const rooms: ChatRoom[] = [{ roomType: 0, name: companyName || 'Internal', users: team, messages: internal }];
  if (client.length > 0) rooms.push({ roomType: 1, name: clientName || 'Client', users: [], messages: client });
  return rooms;
}
