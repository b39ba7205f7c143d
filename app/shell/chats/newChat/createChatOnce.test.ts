import { expect, test, vi } from 'vitest';
import type { DirectChat } from '#core/records/chat.ts';
import { createDirectChat, getDirectChats } from '#core/services/directChats.ts';
import { createChatOnce } from './createChatOnce.ts';

vi.mock('#core/services/directChats.ts', () => ({ createDirectChat: vi.fn(), getDirectChats: vi.fn() }));

const member = (company_user_id: number) => ({
  company_user_id,
  company_user: { resolved_name: '', name: '', color: null, user: { name: '', image_url: null } },
});
const group = (id: number, name: string | null): DirectChat => ({
  id,
  type: 'group',
  name,
  display_name: '',
  active_members: [1, 2, 3].map(member),
  last_message: null,
  created_at: '',
  updated_at: '',
  unread_count: 0,
});

test('a group whose answer was lost is found, and not made a second time', async () => {
  const create = createChatOnce(1);
  const wanted = { people: [2, 3], type: 'group', name: 'Map', existing: [{ id: 7 }] } as const;
  vi.mocked(createDirectChat).mockResolvedValue({ success: false });
  expect(await create(wanted)).toMatchObject({ outcome: 'unknown' });
  vi.mocked(getDirectChats).mockResolvedValue({
    success: true,
    chats: [group(7, 'Map'), group(8, null), group(9, 'Map')],
  });
  expect(await create(wanted)).toMatchObject({ outcome: 'done', answer: { id: 9 } });
  expect(createDirectChat).toHaveBeenCalledExactlyOnceWith([2, 3], 'group', 'Map');
});
