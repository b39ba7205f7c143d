/*
 * Manages the forms through which websites send in leads, takes in what they send, and keeps the
 * texts and pictures of ads. A form is found by its key when a visitor posts to it, and by id and
 * company when an owner changes it. A submission becomes a lead that carries the form's id, with
 * the message as its first note. The counts of entries and of leads for each ad are not stored but
 * worked out from the leads on every request.
 */
import { randomBytes } from 'node:crypto';
import { groupBy } from '#core/lib/groupBy.ts';
import { type Call, found, type Routes } from '../../call.ts';
import { readForm } from '../../readRequest.ts';
import { change, nextId } from '../../rows.ts';
import { isYes, line, orNone, readFields, text, webAddress } from '../../sentFields.ts';
import { serverPage } from '../../serverPage.ts';
import { addLead } from './leadChanges.ts';
import { companyLeads, noteActivity } from './leads.ts';

/** Forms on the company's own site, and the ads that led people there. */
export const leadForms: Routes = {
  'GET crm/forms': {
    for: 'owners',
    answer(call) {
      const { records, me } = call;
      const leads = companyLeads(call);
      return {
        forms: records.leadForms
          .filter(({ company_id }) => company_id === me.company_id)
          .map(({ company_id: _company, ...form }) => {
            // Removing `company_id` above keeps it out of the answer. The times sort as text, so
            // the last one is the newest; a form without leads has no last one and gives null.
            const sent = leads.filter(({ form_id }) => form_id === form.id).map(({ created_at }) => created_at);
            return { ...form, submission_count: sent.length, last_submission_at: sent.sort().at(-1) ?? null };
          }),
      };
    },
  },

  'POST crm/forms': {
    for: 'owners',
    needs: ['name'],
    answer({ records, me, sent }) {
      // Nine random bytes make a key of 12 characters that can stand in a path without escaping.
      // The key is what ties a website to its form, so it is set once here and not touched by the
      // change below.
      records.leadForms.push({
        id: nextId(records.leadForms),
        company_id: me.company_id,
        name: line(sent.name)!,
        key: randomBytes(9).toString('base64url'),
        enabled: true,
      });
      return {};
    },
  },

  'PUT crm/forms/<id>': {
    for: 'owners',
    needs: ['enabled'],
    answer(call) {
      change(call.records.leadForms, findForm(call), { enabled: isYes(call.sent.enabled) });
      return {};
    },
  },

  'DELETE crm/forms/<id>': {
    for: 'owners',
    answer(call) {
      const form = findForm(call);
      // Leads that came in through the form keep its id. Rows are compared as objects, so exactly
      // the one that was found goes.
      call.records.leadForms = call.records.leadForms.filter((row) => row !== form);
      return {};
    },
  },

  // Somebody's browser posts it from the company's site, and shows the answer as a page.
  'POST crm/intake/<key>': {
    for: 'everyone',
    async answer(call) {
      const { records, path, sent } = call;
      // A form that is switched off is answered like one that does not exist.
      const form = records.leadForms.find(({ key, enabled }) => key === path.key && enabled);
      if (!form) return page(404, 'This form is closed', 'Please write to the company directly.');
      // Longer entries are cut at 200 characters instead of being refused, since a visitor could
      // hardly correct them. A missing field gives null.
      const typed = (field: string) => line(sent[field])?.slice(0, LONGEST_LINE) ?? null;
      const fields = {
        name: typed('name'),
        email: typed('email'),
        company_name: typed('company'),
        phone: typed('phone'),
      };
      // What is too long loses its end, so the message comes first.
      const words = [text(sent.message)?.trim(), await otherFields(call)].filter(Boolean);
      // The limit applies to the message and the other fields together. A message of 9,990
      // characters leaves 8 for the rest after the blank line.
      const message = words.join('\n\n').slice(0, LONGEST_TEXT);
      if (!message && Object.values(fields).every((value) => !value)) {
        return page(422, 'Nothing was sent', 'The form was empty. Go back and fill it in.');
      }
      // People never see this field; bots are told the same as they are.
      if (!text(sent['_gotcha'])) {
        // Nobody is signed in, so the company is taken from the form and the lead lands in the
        // right list.
        const company = { ...call, me: { company_id: form.company_id } };
        const lead = addLead({ ...fields, source: 'form', source_detail: form.name, form_id: form.id }, company);
        if (message) noteActivity(lead, { type: 'note', body: message, direction: 'in' }, call);
      }
      return page(200, 'Thank you', 'Your message has arrived.');
    },
  },

  'GET crm/creatives': {
    for: 'owners',
    answer(call) {
      const { records, me } = call;
      const counts = new Map<string, number>();
      // Counts leads by ad name, and so an ad shows up once a lead names it, even without a saved
      // text. A saved ad that no lead names is not listed.
      for (const { ad_creative: name } of companyLeads(call)) if (name) counts.set(name, (counts.get(name) ?? 0) + 1);
      const known = records.creatives.filter(({ company_id }) => company_id === me.company_id);
      return {
        creatives: [...counts].map(([name, leads]) => {
          const { headline = null, image_url = null } = known.find((row) => row.name === name) ?? {};
          return { name, headline, image_url, leads };
        }),
      };
    },
  },

  'PUT crm/creatives': {
    for: 'owners',
    needs: ['name'],
    answer({ records, me, sent }) {
      const name = String(sent.name);
      const { headline = null, image_url = null } = readFields({ headline: line, image_url: orNone(webAddress) }, sent);
      const saved = { company_id: me.company_id, name, headline, image_url };
      const isOther = (row: { readonly company_id: number; readonly name: string }) =>
        row.company_id !== me.company_id || row.name !== name;
      // A name exists once per company: the older record is dropped and the new one added at the
      // end. Another company's ad of the same name stays.
      records.creatives = [...records.creatives.filter(isOther), saved];
      return {};
    },
  },
};

/** Characters that a form may bring in. */
const LONGEST_LINE = 200;
const LONGEST_TEXT = 10_000;

/** Fields that have a place of their own. */
const OWN_FIELDS = new Set(['name', 'email', 'company', 'phone', 'message']);

/** What was typed into all other fields, such as "budget", with their names. Those that begin with "_" are for programs. */
async function otherFields({ request, sent }: Call): Promise<string> {
  // JSON has been read into `sent` already; for other types the form is read from the request as
  // pairs, so that a name sent several times keeps all its values.
  const isJson = request.header('content-type')?.startsWith('application/json');
  // A list is spread into one pair per value: `{"colour": ["red", "blue"]}` gives two pairs, which
  // end up as "colour: red, blue".
  const inJson = () =>
    Object.entries(sent).flatMap(([field, value]) => [value].flat().map((each) => [field, each] as const));
  // Drops a final "[]", so "colour[]" and "colour" are grouped together. Line breaks within a name
  // become spaces, which keeps a field's name on one line of the note. Objects, null and uploaded
  // files have no words and fall out in the filter below.
  const typed = (isJson ? inJson() : await readForm(request)).map(([field, value]) => ({
    name: field
      .replace(/\[\]$/, '')
      .replace(/[\s\p{Cc}]+/gu, ' ')
      .trim(),
    words: typeof value === 'object' ? '' : String(value).trim(),
  }));
  const others = typed.filter(({ name, words }) => words && !name.startsWith('_') && !OWN_FIELDS.has(name));
  return [...groupBy(others, ({ name }) => name)]
    .map(([name, all]) => `${name.slice(0, LONGEST_LINE)}: ${all.map(({ words }) => words).join(', ')}`)
    .join('\n');
}

/**
 * The company is checked along with the id, so owners reach their own forms and no others.
 */
const findForm = ({ records, me, path }: Call) =>
  found(
    records.leadForms.find(({ id, company_id }) => id === Number(path.id) && company_id === me.company_id),
    'Form',
  );

/**
 * The words go into the markup as they stand, so they have to be fixed text or be escaped first;
 * the callers above pass fixed sentences.
 */
const page = (status: number, title: string, words: string) =>
  new Response(serverPage(title, `<p>${words}</p>`), {
    status,
    headers: { 'content-type': 'text/html; charset=utf-8' },
  });
