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
  'files',
  'editor',
  'contracts',
  'vault',
  'git',
  'chat',
  'timers',
  'tasks',
  'invoices',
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
      const target = name.startsWith('#')
        ? name.slice(1)
        : relative(context.cwd, resolve(dirname(context.filename), name));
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

export default {
  meta: { name: 'tallowmere' },
  rules: { 'house-imports': houseImports, 'on-demand-imports': onDemandImports, 'built-paths': builtPaths },
};
