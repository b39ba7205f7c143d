/*
 * Lets owners set up, change, remove and watch the integrations of their projects. Each route
 * first finds the project or integration among what the caller may see, and what is sent goes
 * through readers that bring it into a fixed shape before it is stored. Counts and statistics are
 * not stored anywhere: they are worked out from the log, which grows with the requests of outside
 * systems.
 */
import { randomBytes } from 'node:crypto';
import { MAPPED_FIELDS } from '#core/lib/integrations.ts';
import type {
  FieldMapping,
  IntegrationLogEntry,
  IntegrationOptions,
  ProjectIntegration,
} from '#core/records/integration.ts';
import { type Call, found, type Routes } from '../../call.ts';
import { serverTime } from '../../clock.ts';
import type { Records } from '../../records.ts';
import { change, nextId } from '../../rows.ts';
import { isYes, line, readFields, required, text, Unreadable } from '../../sentFields.ts';
import type { IntegrationLogRow, IntegrationRow } from './projectRecords.ts';
import { findProject, visibleProjects } from './projects.ts';
import { sampleRequest } from './sampleRequest.ts';

const SHOWN_LOG_ENTRIES = 100;

/** What owners do with the integrations of a project. `inboundTasks` answers the systems that use them. */
export const integrations: Routes = {
  'GET projects/<id>/integrations': {
    for: 'owners',
    answer(call) {
      const { id } = findProject(call.path.id, call);
      const rows = call.records.integrations.filter((row) => row.project_id === id);
      return { integrations: rows.map((row) => integrationRecord(row, call)) };
    },
  },

  'POST integrations': {
    for: 'owners',
    needs: ['project_id', 'name', 'type', 'field_mappings', 'settings'],
    answer(call) {
      const { records, sent } = call;
      // Comes before anything is stored, so no integration can be hung on a project that the
      // caller cannot see.
      const { id: project_id } = findProject(sent.project_id, call);
      const fields = readFields(
        {
          name: (value) => required(line(value)),
          type: (value) => required(line(value)),
          field_mappings: mapping,
          settings: options,
        },
        sent,
      ) as Required<Pick<IntegrationRow, 'name' | 'type' | 'field_mappings' | 'settings'>>;
      const row: IntegrationRow = {
        id: nextId(records.integrations),
        project_id,
        is_active: true,
        api_key: newKey(),
        ...fields,
      };
      records.integrations.push(row);
      return { integration: integrationRecord(row, call) };
    },
  },

  'PUT integrations/<id>': {
    for: 'owners',
    answer(call) {
      const row = findIntegration(call);
      // Only these two fields have readers here; the key is changed by a route of its own.
      change(call.records.integrations, row, readFields({ is_active: isYes, field_mappings: mapping }, call.sent));
      return {};
    },
  },

  'DELETE integrations/<id>': {
    for: 'owners',
    answer(call) {
      const row = findIntegration(call);
      // Compares the row itself, so exactly this one goes.
      removeIntegrations((other) => other === row, call.records);
      return {};
    },
  },

  'POST integrations/<id>/regenerate-key': {
    for: 'owners',
    answer(call) {
      // The old key ends at once: a form that still sends it gets 401 until somebody enters the
      // new one there.
      const { api_key } = change(call.records.integrations, findIntegration(call), { api_key: newKey() });
      return { api_key };
    },
  },

  'POST integrations/<id>/test': {
    for: 'owners',
    // Takes the record instead of the bare row, because only the record has the `webhook_url` that
    // the command calls.
    answer: (call) => ({ curl_example: sampleRequest(integrationRecord(findIntegration(call), call), call) }),
  },

  'GET integrations/<id>/stats': {
    for: 'owners',
    answer(call) {
      // 30 days of 86,400,000 milliseconds each. An entry exactly that old still counts.
      const monthAgo = serverTime(new Date(call.clock.now().getTime() - 30 * 86_400_000));
      const entries = logOf(findIntegration(call), call).filter((entry) => entry.created_at >= monthAgo);
      const successful_tasks = entries.filter((entry) => entry.status === 'success').length;
      return {
        stats: {
          total_requests: entries.length,
          successful_tasks,
          failed_requests: entries.length - successful_tasks,
        },
      };
    },
  },

  'GET integrations/<id>/logs': {
    for: 'owners',
    answer(call) {
      // The log has its latest entry last, so it is turned round before it is cut; cutting first
      // would show the 100 oldest. `toReversed` makes a copy.
      const entries = logOf(findIntegration(call), call).toReversed().slice(0, SHOWN_LOG_ENTRIES);
      return { logs: { data: entries.map((entry) => logRecord(entry, call)) } };
    },
  },
};

function findIntegration(call: Call): IntegrationRow {
  const projects = visibleProjects(call).map(({ id }) => id);
  const row = call.records.integrations.find(({ id }) => id === Number(call.path.id));
  // An integration in a project that the caller cannot see gets the same answer as one that does
  // not exist, so nobody learns of it this way.
  return found(row && projects.includes(row.project_id) ? row : undefined, 'Integration');
}

/** With their logs: the next ones may get their numbers. */
export function removeIntegrations(isGone: (row: IntegrationRow) => boolean, records: Records): void {
  // Gathered before the rows are replaced, because the log is sorted out by these same rows
  // afterwards.
  const gone = records.integrations.filter(isGone);
  records.integrations = records.integrations.filter((row) => !gone.includes(row));
  records.integrationLog = records.integrationLog.filter(
    (entry) => !gone.some(({ id }) => id === entry.integration_id),
  );
}

/** The latest last. */
function logOf({ id }: IntegrationRow, { records }: Call): readonly IntegrationLogRow[] {
  return records.integrationLog.filter((entry) => entry.integration_id === id);
}

/**
 * Worked out anew at each call, so the count and the last time are as fresh as the log. The count
 * includes refused requests. The row is spread whole, with its key, so this record is for owners
 * only.
 */
function integrationRecord(row: IntegrationRow, call: Call): ProjectIntegration & IntegrationRow {
  const log = logOf(row, call);
  return {
    ...row,
    // As the page reaches this server, so do the systems on this machine.
    webhook_url: `${new URL(call.request.url).origin}/api/integrations/${row.id}/tasks`,
    requests_count: log.length,
    last_request_at: log.at(-1)?.created_at ?? null,
  };
}

function logRecord(
  { integration_id: _id, task_id, ...entry }: IntegrationLogRow,
  { records }: Call,
): IntegrationLogEntry {
  // A failed request has no task number and finds nothing, and neither does one whose task was
  // deleted since; both show null. For others the title is the present one, not that of the day of
  // the request.
  const task = records.tasks.find(({ id, deleted_at }) => id === task_id && !deleted_at);
  return { ...entry, response_data: task ? { task_id: task.id, task_title: task.title } : null };
}

/** 32 signs. */
const newKey = () => randomBytes(16).toString('hex');

/** Any texts: they name the keys that somebody's form sends. */
function mapping(value: unknown): FieldMapping {
  // `typeof null` is 'object', hence the second test.
  if (typeof value !== 'object' || !value) throw new Unreadable();
  const sent = value as Partial<FieldMapping>;
  // Anything but a list counts as no custom fields. An entry that is null is still kept, as a pair
  // of two empty texts.
  const pairs = Array.isArray(sent.custom_fields) ? (sent.custom_fields as FieldMapping['custom_fields']) : [];
  // Goes through the known fields instead of the sent ones: unknown keys fall away, and missing
  // ones become empty texts, so the stored mapping is complete.
  const keys = Object.fromEntries(MAPPED_FIELDS.map((field) => [field, text(sent[field]) ?? '']));
  return {
    ...(keys as Omit<FieldMapping, 'custom_fields'>),
    custom_fields: pairs.map((pair) => ({
      internal: text(pair?.internal) ?? '',
      external: text(pair?.external) ?? '',
    })),
  };
}

function options(value: unknown): IntegrationOptions {
  if (typeof value !== 'object' || !value) throw new Unreadable();
  const sent = value as Partial<IntegrationOptions>;
  // Builds the options anew, so each of the four is there even if only one was sent, and nothing
  // else that was sent gets stored.
  return {
    force_new_priority: isYes(sent.force_new_priority),
    priority_prefix: text(sent.priority_prefix) ?? '',
    auto_assign_to: text(sent.auto_assign_to) ?? '',
    add_integration_tag: isYes(sent.add_integration_tag),
  };
}
