/*
 * Puts together the foldable help on connecting outside systems, from the basic request through
 * WordPress and automation services to error answers. The panel holds its own open state, and each
 * topic is a HelpSection with another. Folding the panel unmounts the topics, so on reopening they
 * are back at their defaults. The texts name menu items, buttons, keys and status codes as plain
 * words, so a change to any of those elsewhere has to be carried over here by hand.
 */
import { ChevronDown, ChevronUp, CircleQuestionMark } from 'lucide-react';
import { type ReactNode, useId, useState } from 'react';
import { CopyableCodeBlock } from './CopyableCodeBlock.tsx';
import { HelpSection } from './HelpSection.tsx';
import { basicRequest, FORM_TAGS, WORDPRESS_HOOK } from './samples.ts';

/** Explains how an outside system makes tasks of the project. */
export function IntegrationHelpPanel({ defaultOpen = false }: { readonly defaultOpen?: boolean }) {
  // Ties the button to the body through aria-controls; the body is in the page only while the
  // panel is open.
  const bodyId = useId();
  // Read on the first render only, so the user's own folding isn't undone when the parent renders
  // again.
  const [isOpen, setIsOpen] = useState(defaultOpen);
  const Mark = isOpen ? ChevronUp : ChevronDown;
  return (
    <section aria-label="How integrations work" className="rounded-card border border-line">
      <button
        type="button"
        className="flex min-h-11 w-full items-center gap-2 px-4 text-left"
        aria-expanded={isOpen}
        aria-controls={bodyId}
        onClick={() => setIsOpen(!isOpen)}
      >
        <CircleQuestionMark className="tlm-i flex-none text-ink-3" />
        <span className="min-w-0 flex-1">
          <span className="font-medium">How integrations work</span>{' '}
          <span className="text-ink-3">
            ({isOpen ? 'click to hide' : 'open it for setup help + WordPress examples'})
          </span>
        </span>
        <Mark className="tlm-i text-ink-3" />
      </button>
      {isOpen && (
        <div id={bodyId} className="px-4">
          <p className="pb-3 text-ink-2">
            Every integration of this project has its own webhook URL and its own API key. An outside service, such as a
            WordPress form, Zapier or a script, sends a <Code>POST</Code> of JSON to that URL, with the key in a header
            named <Code>X-API-Key</Code>, and a task is created in this project.
          </p>
          <Basics />
          <ContactForm />
          <PaidForms />
          <OwnCode />
          <Automations />
          <Troubleshooting />
        </div>
      )}
    </section>
  );
}

/**
 * Doesn't wrap, so a header name such as X-API-Key isn't broken at its hyphens. Long samples
 * belong in CopyableCodeBlock, which scrolls.
 */
const Code = ({ children }: { readonly children: ReactNode }) => (
  <code className="rounded-chip bg-fill px-1 font-mono text-12 whitespace-nowrap">{children}</code>
);

/**
 * Names its marker and indent, because Tailwind's base styles take both off lists.
 */
const List = ({ children }: { readonly children: ReactNode }) => (
  <ul className="grid list-disc gap-1 pl-5">{children}</ul>
);
/**
 * For instructions that must be followed in order; List is for points that stand side by side.
 */
const Steps = ({ children }: { readonly children: ReactNode }) => (
  <ol className="grid list-decimal gap-1 pl-5">{children}</ol>
);

/**
 * The one topic that starts unfolded, so opening the panel shows a usable request at once. The
 * placeholders are strings in braces, since JSX would read a bare <webhook-url> as a tag. The keys
 * named here are fixed text: an integration with renamed keys expects its own names, as the second
 * point tells the reader.
 */
function Basics() {
  return (
    <HelpSection title="The basic shape" defaultOpen>
      <p>
        Press "Add Integration" above, copy the webhook URL and the API key of the new integration, put them in place of{' '}
        <Code>{'<webhook-url>'}</Code> and <Code>{'<your-api-key>'}</Code>, and send a request like this one:
      </p>
      <CopyableCodeBlock text={basicRequest()} />
      <List>
        <li>
          <Code>subject</Code> is required and becomes the task's title. Everything else is optional.
        </li>
        <li>
          The names of the keys come from the integration's field mapping (its menu ⋮, "Field Mappings"). Rename them to
          whatever your form sends.
        </li>
        <li>
          <Code>assignee</Code> is matched to somebody in your company by e-mail address. Without a match the task is
          created unassigned.
        </li>
        <li>
          The answer is <Code>201</Code> with the id of the new task, <Code>401</Code> for a missing or wrong key, and{' '}
          <Code>429</Code> when too many requests came in.
        </li>
      </List>
    </HelpSection>
  );
}

/**
 * The sample has no copy button, because its lines are meant to be written one by one into the
 * field mapping and not pasted as a whole. Here the mapping is adapted to the form's tags, while
 * the paid plugins below let the form's keys follow the mapping.
 */
function ContactForm() {
  return (
    <HelpSection title="WordPress: Contact Form 7 (free)">
      <Steps>
        <li>
          Install the free plugin <strong className="font-medium">CF7 to Webhook</strong>.
        </li>
        <li>Open your form in WordPress, go to its Webhooks tab and paste the integration's webhook URL.</li>
        <li>
          Add a custom header <Code>X-API-Key</Code> with the integration's API key, and tick "Send as JSON".
        </li>
        <li>
          The plugin sends the tags of your form as keys. Open "Field Mappings" in the integration's menu ⋮ and write
          them beside the task fields that they fill:
        </li>
      </Steps>
      <CopyableCodeBlock text={FORM_TAGS} copyable={false} />
    </HelpSection>
  );
}

/**
 * One text serves both plugins, so it lists the settings by their meaning and not as steps through
 * either one's screens. The body has to use the keys of the integration's own mapping, which may
 * differ from the usual ones.
 */
function PaidForms() {
  return (
    <HelpSection title="WordPress: WPForms (Pro) or Gravity Forms (Pro)">
      <p>Both have a webhooks add-on. Add a webhook to your form with these settings:</p>
      <List>
        <li>Request URL: the integration's webhook URL</li>
        <li>Method: POST</li>
        <li>Format: JSON</li>
        <li>
          Header: <Code>X-API-Key</Code> with the integration's API key
        </li>
        <li>Body: each field of your form, under the key that the integration's field mapping names for it</li>
      </List>
      <p>
        Then send a test submission and look at "View Logs" in the integration's menu ⋮: it shows every incoming request
        with what was sent.
      </p>
    </HelpSection>
  );
}

/**
 * The hook is a constant and knows nothing of the integration at hand. It sends the usual keys, so
 * it fits an integration whose mapping is unchanged; after renaming, one side has to be adapted to
 * the other.
 */
function OwnCode() {
  return (
    <HelpSection title="WordPress: no plugin (custom PHP in functions.php)">
      <p>
        If you'd rather not install another plugin, add this to the <Code>functions.php</Code> of your theme. It posts
        each message that Contact Form 7 has sent, by the usual field mapping:
      </p>
      <CopyableCodeBlock text={WORDPRESS_HOOK} />
    </HelpSection>
  );
}

/**
 * Stays general enough for all three services: URL, method, body and header are all that a request
 * needs, whatever the service calls its action.
 */
function Automations() {
  return (
    <HelpSection title="Zapier / Make / n8n">
      <p>
        Use the action that sends a webhook POST or an HTTP request: the integration's webhook URL, method POST, a JSON
        body, and the header <Code>X-API-Key</Code> with the API key. Map the fields of your trigger onto the keys of
        the integration's field mapping.
      </p>
    </HelpSection>
  );
}

/**
 * Lists the error answers by status code. The limit and the priorities are written out here and
 * not read from shared code, so they must be kept equal to what the server enforces: by this text,
 * the 101st request within an hour gets a 429. The codes 401 and 429 are also explained in Basics,
 * so a change in their meaning concerns both places.
 */
function Troubleshooting() {
  return (
    <HelpSection title="Troubleshooting">
      <List>
        <li>
          <strong className="font-medium">401 Unauthorized</strong>: the header <Code>X-API-Key</Code> is missing or
          does not match. If the key may have leaked, choose "Regenerate Key" in the integration's menu ⋮.
        </li>
        <li>
          <strong className="font-medium">404 Integration not found</strong>: the integration is disabled or deleted, or
          the URL is mistyped. Check that it is Active.
        </li>
        <li>
          <strong className="font-medium">400 Validation failed</strong>: mostly a missing <Code>subject</Code>, or a
          priority other than <Code>new</Code>, <Code>active</Code>, <Code>high</Code>, <Code>regular</Code>,{' '}
          <Code>low</Code>, <Code>hold</Code> or <Code>urgent</Code>.
        </li>
        <li>
          <strong className="font-medium">429 Rate limit</strong>: more than 100 requests came in within the last hour.
          It lifts by itself.
        </li>
      </List>
      <p>
        For any failed call, "View Logs" in the integration's menu ⋮ shows what was sent and what was wrong with it.
      </p>
    </HelpSection>
  );
}
