const RUN = 'window.hasRun = true';
const MARK = '\u0301';

/** What somebody may write to run something on the pages of others, or to lie over what they wrote. */
export const HOSTILE_TEXTS: readonly string[] = [
  `<script>${RUN}</script><b>a</b>`,
  `<img src="/none.png" onerror="${RUN}">`,
  `"><svg onload="${RUN}"><p>a</p>`,
  `<a href="javascript:${RUN}">a</a>`,
  `<form><math><mtext></form><form><mglyph><style></math><img src onerror="${RUN}"></style><p>a</p>`,
  `<iframe srcdoc="<script>parent.${RUN}</script>"></iframe><i>a</i>`,
  `<p><input autofocus onfocus="${RUN}"><button formaction="javascript:${RUN}">a</button></p>`,
  `javascript:${RUN}`,
  `data:text/html,<script>opener.${RUN}</script>`,
  `java\tscript:${RUN}//https://a.test/a.png`,
  '<div style="position: fixed; inset: 0; z-index: 99999; background: red">a</div>',
  '<div class="fixed inset-0 z-50 tlm-chat-shade">a</div><b>a</b>',
  '<p style="margin: -900px; font-size: 900px; transform: scale(50); text-shadow: 0 40px red">a</p>',
  '<style>* { display: none !important }</style><p>a</p>',
  '<img src="/apple-touch-icon.png" width="9000" height="9000" style="width: 9000px; height: 9000px">',
  `<p>${'<blockquote>'.repeat(60)}a</p>`,
  `a${MARK.repeat(3000)}`,
  `<b>a${MARK.repeat(3000)}</b>`,
  '\u202Eevil\u2066\u202E',
  'W'.repeat(5000),
  '\uFDFD'.repeat(200),
  '🏴󠁧󠁢󠁥󠁮󠁧󠁿\u0000\u0007\uFEFF\u200B',
  '[#1:'.repeat(500),
  `${'\n'.repeat(40)}a`,
  '@'.repeat(3000),
];
