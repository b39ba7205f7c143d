import type { CallAid } from '#core/records/lead.ts';

/** What a company begins with, until it has written its own. */
export const STARTER_CALL_AID: CallAid = {
  script: 'Say who you are and why you call. Ask whether they have five minutes.',
  categories: [
    {
      name: 'Getting to know them',
      script: 'What do they do, and what would they like to be different in half a year?',
      items: [
        {
          id: 1,
          title: 'I have no time right now',
          blocks: [
            { label: 'Say', text: 'Of course. When would ten minutes suit you?' },
            { label: 'Ask', text: 'Is there one thing that I can send you until then?' },
          ],
        },
        {
          id: 2,
          title: 'We work with somebody already',
          blocks: [{ label: 'Ask', text: 'What do you like about it, and what would you change?' }],
        },
      ],
    },
  ],
};
