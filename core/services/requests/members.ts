import { sampleUserData } from '#testing/samples/person.ts';
import * as members from '../members.ts';
import { form, json, multipart, sends } from './sends.ts';
import { file } from './specimens.ts';

export const requests = sends(members, {
  loadUsers: [[[], 'GET load-users']],
  findMemberOf: [[[sampleUserData({ access_token: 'token' })], 'GET load-users']],
  updateCompanyUser: [
    [
      [
        12,
        {
          name: 'Ann & Lee',
          email: 'ann@demo.test',
          user_role: 'admin',
          aliases: 'Annie',
          address: '',
          phone: '+1 555',
          color: '#336699',
          status: 'inactive',
          default_user_rate: 62.5,
          default_multiplier: 0,
          timezone: 'Asia/Kolkata',
        },
      ],
      'PUT company_users/12',
      form({
        name: 'Ann & Lee',
        email: 'ann@demo.test',
        user_role: 'admin',
        aliases: 'Annie',
        address: '',
        phone: '+1 555',
        color: '#336699',
        status: 'inactive',
        default_user_rate: '62.5',
        default_multiplier: '0',
        timezone: 'Asia/Kolkata',
      }),
    ],
    [[12, { color: '#336699' }], 'PUT company_users/12', form({ color: '#336699' })],
  ],
  toggleCompanyOwner: [[[12], 'POST company_users/12/toggle-owner']],
  saveCompanyUserProfile: [
    [[12, { name: 'Ann', color: '#336699' }], 'PUT company_users/12', form({ name: 'Ann', color: '#336699' })],
    [
      [12, { name: 'Ann', color: '#336699' }, file('ann.png')],
      'POST company_users/12/avatar',
      multipart({ avatar: 'ann.png', name: 'Ann', color: '#336699' }),
    ],
  ],
  updateGlobalProfile: [
    [
      [{ name: 'Ann', email: 'ann@demo.test', remove_avatar: true }],
      'POST users/profile',
      json({ name: 'Ann', email: 'ann@demo.test', remove_avatar: true }),
    ],
    [
      [{ name: 'Ann', email: 'ann@demo.test', current_password: 'Pass 1&' }, file('ann.png')],
      'POST users/profile',
      multipart({ avatar: 'ann.png', name: 'Ann', email: 'ann@demo.test', current_password: 'Pass 1&' }),
    ],
  ],
  addWorker: [
    [
      [{ name: 'Ann', email: 'ann@demo.test', user_role: 'worker', color: '#336699' }],
      'POST add-worker',
      form({ name: 'Ann', email: 'ann@demo.test', user_role: 'worker', color: '#336699' }),
    ],
  ],
  inviteUser: [
    [
      [
        {
          email: 'ann+new@demo.test',
          user_role: 'user',
          name: 'Ann',
          color: '#336699',
          token: 'uuid-1',
          project_ids: ['project-1', 'project-2'],
        },
      ],
      'POST invite',
      form({
        email: 'ann+new@demo.test',
        user_role: 'user',
        name: 'Ann',
        color: '#336699',
        token: 'uuid-1',
        'project_ids[]': ['project-1', 'project-2'],
      }),
    ],
    [
      [{ email: 'ann@demo.test', user_role: 'admin', project_ids: [] }],
      'POST invite',
      form({ email: 'ann@demo.test', user_role: 'admin', project_ids: '' }),
    ],
  ],
  inviteTeamBulk: [
    [
      [[{ email: 'ann@demo.test', name: '', user_role: 'guest_user' }]],
      'POST invites/bulk',
      json({ invites: [{ email: 'ann@demo.test', name: '', user_role: 'guest_user' }] }),
    ],
  ],
  reinviteUser: [
    [
      [{ invite_id: 9, name: 'Ann', email: 'ann@demo.test', token: 'uuid-1' }],
      'POST re-invite',
      form({ invite_id: '9', name: 'Ann', email: 'ann@demo.test', token: 'uuid-1' }),
    ],
  ],
  deletePendingInvite: [[[9], 'DELETE pending_invites/9']],
});
