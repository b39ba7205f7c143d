import type { LeadForm } from '#core/records/lead.ts';
import { intakeUrl } from '#core/services/leadForms.ts';

/** The markup for a page of the company's own site. */
export const formSnippet = (key: LeadForm['key']): string => `<form method="POST" action="${intakeUrl(key)}">
  <input name="name" placeholder="Your name">
  <input name="email" type="email" placeholder="Email">
  <input name="company" placeholder="Company">
  <input name="phone" placeholder="Phone">
  <textarea name="message" placeholder="How can we help?"></textarea>

  <!-- Leave this hidden and empty. Bots fill it in; people don't,
       so anything arriving with it filled is discarded. Don't rename it
       to something a real field might be called. -->
  <input name="_gotcha" style="display:none" tabindex="-1" autocomplete="off">

  <button type="submit">Send</button>
</form>`;
