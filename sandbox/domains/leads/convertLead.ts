/*
 * Makes a client out of a lead by copying the contact fields into a new client, stopping the
 * lead's sequence and storing the client's id on the lead. That stored id is what a repeated
 * request is recognised by.
 */
import { randomUUID } from 'node:crypto';
import { typedWebAddress } from '#core/lib/linkAddress.ts';
import { Refusal, type Routes } from '../../call.ts';
import { addClient } from '../company/newClient.ts';
import { changeLead, findLead } from './leads.ts';
import { stopSequence } from './leadSequence.ts';

export const convertLead: Routes = {
  // Asked again, it stays the same client.
  'POST crm/leads/<id>/convert': {
    for: 'owners',
    answer(call) {
      const lead = findLead(call, call.path.id);
      if (lead.converted_client_id) return {};
      if (lead.removed_at) throw new Refusal(422, 'This lead was removed. Put it back first.');
      // The company's name wins: Ida Holm of Wren Architects becomes the client "Wren Architects"
      // with Ida as its representative. With no company, the person's name serves for both.
      const name = lead.company_name || lead.name;
      if (!name) throw new Refusal(422, 'Give the lead a name or a company first.');
      const client = addClient(
        {
          id: randomUUID(),
          name,
          representative_name: lead.name,
          email: lead.email,
          phone: lead.phone,
          url: typedWebAddress(lead.website ?? '') ?? null,
          city: lead.city,
          source: lead.source_detail,
        },
        call,
      );
      changeLead(stopSequence(lead, call), { converted_client_id: client.id }, call);
      return {};
    },
  },
};
