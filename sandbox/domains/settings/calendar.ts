/*
 * Shows which calendars the person who asks has connected, disconnects them and lists their
 * events. Ownership stands on the connection alone: events are reached through their
 * `connection_id`. The routes that connect a calendar are spread in from `calendarSignIn`.
 */
import { found, type Routes } from '../../call.ts';
import { todayOf } from '../../zones.ts';
import { calendarSignIn } from './calendarSignIn.ts';

const DAY = 86_400_000;

/** The calendars that people have connected. */
export const calendar: Routes = {
  'GET calendar/status': {
    for: 'signed-in',
    answer({ records, me }) {
      const connections = records.calendarConnections.filter(({ user_id }) => user_id === me.user_id);
      return {
        connected: connections.length > 0,
        email: connections[0]?.email ?? null,
        connections: connections.map(({ id, email, label }) => ({ id, email, label })),
      };
    },
  },

  // Without an id all that the person has connected.
  'DELETE calendar/disconnect': {
    for: 'signed-in',
    answer({ records, me, request }) {
      const id = new URL(request.url).searchParams.get('id');
      // Rows are chosen by owner first, so the id of another person's connection selects nothing.
      // `found` then ends the request before the list is replaced.
      const chosen = records.calendarConnections.filter(
        (row) => row.user_id === me.user_id && (id === null || String(row.id) === id),
      );
      found(chosen[0], 'Calendar');
      records.calendarConnections = records.calendarConnections.filter((row) => !chosen.includes(row));
      return {};
    },
  },

  ...calendarSignIn,

  // What takes place on a day and on those after it.
  'GET calendar/events': {
    for: 'signed-in',
    answer(call) {
      const { records, me, sent } = call;
      const from = String(sent.date || todayOf(call)).slice(0, 10);
      // The first day after the span, itself not included: three days from 2026-03-02 give
      // 2026-03-05. Missing or zero `days` count as one.
      const until = new Date(Date.parse(from) + (Number(sent.days) || 1) * DAY).toISOString().slice(0, 10);
      const own = records.calendarConnections.filter(({ user_id }) => user_id === me.user_id).map(({ id }) => id);
      // ISO times compare as text in order of time. One that starts at midnight on the `until` day
      // is longer than the bare date, so it sorts after it and stays out. An event that began
      // earlier but runs into the first day is included.
      return {
        events: records.calendarEvents
          .filter(({ connection_id, start, end }) => own.includes(connection_id) && start < until && end > from)
          .sort((a, b) => a.start.localeCompare(b.start))
          .map(({ id: _id, connection_id: _connection, ...event }) => event),
      };
    },
  },
};
