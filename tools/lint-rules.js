// Lint rules of this project that no published plugin has.
import { dirname, relative, resolve } from 'node:path';

const CLIENT = ['components', 'ui', 'core'];

/** Which folder may import from which. The longest matching folder decides; what is not listed may import anything. */
const MAY_IMPORT = {
  app: ['app', ...CLIENT],
  'app/gallery': ['app/gallery', ...CLIENT, 'testing'],
  core: ['core'],
  'core/lib': ['core/lib', 'core/records', 'core/settings.ts'],
  'core/records': ['core/records'],
  'core/services/requests': ['core', 'testing'], // tables of its test
  'desktop/agent-tools': ['desktop/agent-tools', 'core/lib'],
  'desktop/bridge': ['core/desktop'],
  'desktop/host': ['desktop/agent-tools', 'desktop/host', 'core/desktop', 'core/lib'],
  'desktop/standin': ['desktop/standin', 'desktop/host/platform.ts'],
  sandbox: ['sandbox', 'core/lib', 'core/records'],
  ui: ['ui', 'core'],
};
const WITHOUT_SCREENS = [
  'core/lib',
  'core/records',
  'desktop/agent-tools',
  'desktop/bridge',
  'desktop/host',
  'sandbox',
];

/** The folders of `components/`. Each imports only those before it; what it needs of a later one is handed in. */
const DOMAINS = [
  'entry',
  'presentation',
  'people',
  'clients',
  'projects',
  'imports',
  'files',
  'editor',
  'billing',
  'contracts',
  'clientEditor',
  'vault',
  'git',
  'chat',
  'timers',
  'tasks',
  'commitments',
  'planning',
  'projectEditor',
  'invoices',
  'quickbooks',
  'setup',
  'changelog',
  'operator',
  'reports',
];
for (const [at, domain] of DOMAINS.entries()) {
  const upToIt = DOMAINS.slice(0, at + 1).map((name) => `components/${name}`);
  MAY_IMPORT[`components/${domain}`] = [...upToIt, 'ui', 'core'];
}

const isIn = (folder) => (path) => path === folder || path.startsWith(`${folder}/`);

/** The folder of a page that a file belongs to. Pages import nothing of each other, nor of the frame that shows them. */
const pageOf = (file) => /^app\/(?!shell\/)[^/]+(?=\/)/.exec(file)?.[0];

function importsOf(file) {
  const home = Object.keys(MAY_IMPORT)
    .filter((folder) => isIn(folder)(file))
    .sort((a, b) => b.length - a.length)[0];
  const page = home === 'app' && pageOf(file);
  return { home: page || home, allowed: page ? [page, ...CLIENT] : MAY_IMPORT[home] };
}

/** The file that an import of the house names, from the root. */
const targetOf = ({ cwd, filename }, name) =>
  name.startsWith('#') ? name.slice(1) : relative(cwd, resolve(dirname(filename), name));

const houseImports = {
  create(context) {
    const file = relative(context.cwd, context.filename);
    if (/\.test\.tsx?$/.test(file)) return {};
    const { home, allowed } = importsOf(file);
    if (!allowed) {
      const isHomeless = isIn('components')(file);
      const message = `Put "${file.split('/')[1]}" among the DOMAINS of tools/lint-rules.js.`;
      return isHomeless ? { Program: (node) => context.report({ node, message }) } : {};
    }
    const check = ({ source }) => {
      const name = source?.value;
      if (typeof name !== 'string') return;
      if (/^(react|react-dom)(\/|$)/.test(name) && WITHOUT_SCREENS.includes(home)) {
        context.report({ node: source, message: `${home} draws nothing.` });
      }
      if (!/^[.#]/.test(name)) return;
      const target = targetOf(context, name);
      if (allowed.some((folder) => isIn(folder)(target))) return;
      context.report({ node: source, message: `${home} imports only from ${allowed.join(', ')}.` });
    };
    return {
      ImportDeclaration: check,
      ExportNamedDeclaration: check,
      ExportAllDeclaration: check,
      ImportExpression: check,
    };
  },
};

/** Code that is loaded on demand goes through `loadOnDemand`, which names a failed load so that it is treated as one. */
const onDemandImports = {
  create(context) {
    return {
      ImportExpression(node) {
        let at = node.parent;
        while (at && at.type !== 'CallExpression') at = at.parent;
        if (at?.callee?.name === 'loadOnDemand') return;
        context.report({ node, message: 'Wrap import() in loadOnDemand() of core/lib/loadOnDemand.' });
      },
    };
  },
};

/** A value inserted into the path of a request goes through `apiPath`, which encodes it and refuses what would name another request. */
const builtPaths = {
  create(context) {
    return {
      CallExpression({ callee, arguments: [path] }) {
        if (callee.type !== 'MemberExpression' || callee.object.name !== 'api') return;
        const isBuilt =
          path?.type === 'BinaryExpression' || (path?.type === 'TemplateLiteral' && path.expressions.length > 0);
        if (isBuilt) context.report({ node: path, message: 'Build the path with apiPath`…` of core/lib/apiPath.' });
      },
    };
  },
};

/** Work time is counted from moments that the server has noted, and a machine's own clock may be minutes off. */
const correctedClock = {
  create(context) {
    const message = 'Take present() of core/lib/clock, or now() of core/lib/time: this machine may be wrong about it.';
    return {
      CallExpression(node) {
        const { object, property } = node.callee;
        if ((object?.name === 'Date' && property.name === 'now') || /^(from|to)Now$/.test(property?.name)) {
          context.report({ node, message });
        }
      },
      NewExpression(node) {
        if (node.callee.name === 'Date' && node.arguments.length === 0) context.report({ node, message });
      },
    };
  },
};

/** The colours of records are whatever somebody stored: in `background`, one that names a picture would load it. */
const plainGrounds = {
  create(context) {
    return {
      Property({ key, parent }) {
        if (parent.type !== 'ObjectExpression' || (key.name ?? key.value) !== 'background') return;
        context.report({ node: key, message: 'Set backgroundColor, which takes nothing but a colour.' });
      },
    };
  },
};

/** A test that casts part of a record to the whole goes on passing when the record has changed. */
const wholeRecords = {
  create(context) {
    const records = new Set();
    const casts = [];
    const namesRecord = (node) => {
      if (!node || typeof node !== 'object') return false;
      if (node.type === 'Identifier' && records.has(node.name)) return true;
      return Object.entries(node).some(([key, part]) => key !== 'parent' && namesRecord(part));
    };
    return {
      ImportDeclaration({ source, specifiers }) {
        if (!isIn('core/records')(targetOf(context, source.value))) return;
        for (const { local } of specifiers) records.add(local.name);
      },
      TSTypeAliasDeclaration({ id, typeAnnotation }) {
        if (namesRecord(typeAnnotation)) records.add(id.name);
      },
      TSAsExpression(node) {
        casts.push(node);
      },
      'Program:exit'() {
        for (const node of casts) {
          if (node.typeAnnotation.type !== 'TSNeverKeyword' && !namesRecord(node.typeAnnotation)) continue;
          context.report({ node, message: 'Take a whole record of testing/samples in place of a cast.' });
        }
      },
    };
  },
};

export default {
  meta: { name: 'tallowmere' },
  rules: {
    'built-paths': builtPaths,
    'corrected-clock': correctedClock,
    'house-imports': houseImports,
    'on-demand-imports': onDemandImports,
    'plain-grounds': plainGrounds,
    'whole-records': wholeRecords,
  },
};
