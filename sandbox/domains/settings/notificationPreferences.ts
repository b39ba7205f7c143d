import { groupBy } from '#core/lib/groupBy.ts';
import {
  DEFAULT_NOTIFICATION_PREFERENCES,
  type NotificationChannels,
  type NotificationKey,
  type NotificationOverrides,
  type NotificationPreferences,
} from '#core/records/settings.ts';
import { invalid, type Routes } from '../../call.ts';
import { oneOf, readFields } from '../../sentFields.ts';
import { notificationsOf } from '../chat/notifications.ts';
import { noteDone } from '../company/setup.ts';
import { changePreferences } from './preferences.ts';

export const notificationPreferences: Routes = {
  'GET user/notification-preferences': {
    for: 'signed-in',
    answer: ({ records, me }) => notificationsOf(me, records),
  },

  // The whole record. What is no preference is refused: a page would have it back in the next answer.
  'PUT user/notification-preferences': {
    for: 'signed-in',
    answer(call) {
      const { sent } = call;
      const unknown = Object.keys(sent).find((key) => !(key in DEFAULT_NOTIFICATION_PREFERENCES));
      if (unknown) throw invalid({ [unknown]: [`“${unknown}” is no notification.`] });
      const chosen = Object.entries(DEFAULT_NOTIFICATION_PREFERENCES).map(([key, usual]) => {
        const value = sent[key];
        if (typeof usual === 'boolean') return [key, value === true];
        const { push, email } = (value ?? {}) as Partial<NotificationChannels>;
        return [key, { push: push === true, email: email === true }];
      });
      changePreferences({ notifications: Object.fromEntries(chosen) as NotificationPreferences }, call);
      noteDone('notifications', call);
      return {};
    },
  },

  // The projects in which the person has decided otherwise, by notification.
  'GET user/notification-preferences/override-summary': {
    for: 'signed-in',
    answer({ records, me }): NotificationOverrides {
      const general = notificationsOf(me, records);
      const own = records.notificationOverrides.filter(
        ({ company_user_id, key, push, email }) =>
          company_user_id === me.id &&
          ((push ?? general[key].push) !== general[key].push || (email ?? general[key].email) !== general[key].email),
      );
      return Object.fromEntries(
        [...groupBy(own, ({ key }) => key)].map(([key, rows]) => {
          const projects = rows.flatMap(({ project_id }) => {
            const project = records.projects.find(({ id, deleted_at }) => id === project_id && !deleted_at);
            return project ? [{ id: project.id, name: project.name }] : [];
          });
          return [key, { count: projects.length, projects }];
        }),
      );
    },
  },

  'POST user/notification-preferences/reset-overrides': {
    for: 'signed-in',
    needs: ['type'],
    answer({ records, me, sent }) {
      const keys = Object.keys(DEFAULT_NOTIFICATION_PREFERENCES) as NotificationKey[];
      const { type } = readFields({ type: oneOf(...keys) }, sent);
      records.notificationOverrides = records.notificationOverrides.filter(
        (row) => row.company_user_id !== me.id || row.key !== type,
      );
      return {};
    },
  },
};
