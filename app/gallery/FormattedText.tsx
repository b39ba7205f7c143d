import { useState } from 'react';
import { SafeHtml } from '#ui/html/SafeHtml.tsx';
import { Specimen } from './Specimen.tsx';

const DESCRIPTION = `
  <p>A patient picks a dentist, reloads the page and the choice is gone. The form then books with whoever is free first.</p>
  <p><strong>To reproduce</strong></p>
  <ol><li>Open the booking page and choose Dr. Albescu.</li><li>Reload, then press <em>Continue</em>.</li></ol>
  <p>The choice should live in the address, so that a <a href="https://example.test">shared link</a> keeps it too.
    <span data-type="mention" data-id="2" data-label="Theo Okafor">@Theo Okafor</span> knows the old code.</p>`;

const EVERYTHING = `
  <h1>Release notes</h1>
  <p>What changes <mark>this week</mark>, H<sub>2</sub>O and <s>last week</s>.</p>
  <h2>Search</h2>
  <ul><li>Finds words in comments<ul><li>and in file names</li></ul></li><li>Opens with <code>Ctrl K</code></li></ul>
  <h3>Known limits</h3>
  <blockquote><p>Up to 500 results.</p></blockquote>
  <pre><code>curl https://example.test/search?q=ferry</code></pre>
  <table><tr><th>Plan</th><th>Results</th></tr><tr><td>Free</td><td>50</td></tr><tr><td>Studio</td><td>500</td></tr></table>
  <hr>
  <p><img src="/apple-touch-icon.png" alt="Logo" style="height: 48px"></p>`;

export default function FormattedText() {
  const [markup, setMarkup] = useState('<p style="position: fixed">Only what is <b>safe</b> stays.</p>');
  return (
    <>
      <div className="grid gap-5 md:grid-cols-2">
        <Specimen label="A description" className="tlm-card p-4">
          <SafeHtml className="tlm-rich-text" html={DESCRIPTION} />
        </Specimen>
        <Specimen label="Everything that text can hold" className="tlm-card p-4">
          <SafeHtml className="tlm-rich-text" html={EVERYTHING} />
        </Specimen>
      </div>
      <div className="grid gap-5 md:grid-cols-3">
        <Specimen label="Markup of strangers" className="">
          <textarea
            className="tlm-form-input"
            rows={4}
            aria-label="Markup"
            value={markup}
            onChange={(event) => setMarkup(event.target.value)}
          />
        </Specimen>
        <Specimen label="What is shown of it" className="tlm-card p-4">
          <SafeHtml className="tlm-rich-text" html={markup} data-testid="rich" />
        </Specimen>
        <Specimen label="What a tooltip shows of it" className="tlm-card p-4">
          <SafeHtml html={markup} kind="plain" data-testid="plain" />
        </Specimen>
      </div>
    </>
  );
}
