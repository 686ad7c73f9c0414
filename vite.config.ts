import { readdirSync, writeFileSync } from 'node:fs';
import { join, resolve } from 'node:path';
import react from '@vitejs/plugin-react';
import { build, defineConfig, type Plugin } from 'vite';
import { firstPage } from './tools/first_page.ts';
import { icons } from './tools/icons.ts';
import { leanBackendClient } from './tools/lean_backend_client.ts';
import { listOfFiles } from './tools/list_of_files.ts';
import { stylesForOlder, oldestBrowser as target } from './tools/older_browsers.ts';
import { pagePolicy } from './tools/page_policy.ts';
import { pagesAhead } from './tools/pages_ahead.ts';
import { checkedSettings } from './tools/settings.ts';

const localBackend = `http://127.0.0.1:${process.env.SANDBOX_PORT ?? 5180}`;

let outDir = '';
let mode = '';

/**
 * The service worker is one file with a fixed name, beside the application's page, and so is the list of files by
 * which it keeps what has been opened up to date.
 */
const serviceWorker: Plugin = {
  name: 'service-worker',
  apply: 'build',
  configResolved(config) {
    mode = config.mode;
    outDir = resolve(config.root, config.build.outDir);
  },
  async writeBundle() {
    const files = readdirSync(join(outDir, 'assets')).map((file) => `/assets/${file}`);
    writeFileSync(join(outDir, 'files.json'), JSON.stringify(files));
    await build({
      configFile: false,
      mode,
      publicDir: false,
      logLevel: 'warn',
      build: {
        target,
        outDir,
        emptyOutDir: false,
        lib: { entry: 'src/service_worker.ts', formats: ['es'], fileName: () => 'service_worker.js' },
      },
    });
  },
};

/** What lies in a shared file takes all along that it needs itself: one upload brings the client of the file store. */
const onlySomeNeed =
  /src.core.(pdf|push.(?!message_tick)|patient.(vital|judged|pref|treat)|account.upload|backend.\w*storage|ui.facts.qr|form|geo|ui.fields|ui.dialogs|ui.pages.(task|step|use_step|qr_|document_)|reference|errors.consultation|text.(input_f|sheet|written_n)|platform.(camera|photo|picture|code_|document_f|sensor|motion|share_f))/;

/** The few of them that most pages need: a question before something is done, and what opens a form. */
const manyNeed =
  /src.core.(ui.dialogs.(confirm|saving|use_saving|ask_)|ui.fields.(form\.|choice_chips|chip_group)|form.(unsaved|form_dialog|text_prompts|day_answer|is_another)|text.written_n|platform.document_file)/;

/** Where everybody goes who signs in, beside the first page: the lock, the home page and what watches over both. */
const everybodyOpens = [
  'src/app/signed_in.ts',
  'src/app/home/home_screen.tsx',
  'src/core/account/holders.tsx',
  'src/features/access/app_lock/lock_panel.tsx',
  'src/features/access/sign_out_question.tsx',
  'src/app/reliability/reliability_watch.tsx',
].map((file) => resolve(file));

/** Several reads at once, and lists without an end: what holds the data brings them along, and few pages have any. */
const fewHave = /tanstack.*(queriesObserver|useQueries|infiniteQueryObserver|useInfiniteQuery)/;

/** Only professionals go on to this one. The little that it shares with other pages isn't worth one more file. */
const professionalHome = resolve('src/app/home/professional_dashboard.tsx');

interface Graph {
  getModuleInfo(file: string): { importedIds: readonly string[]; importers: readonly string[] } | null;
}

let known: { graph: Graph; files: Set<string> } | null = null;

/** Whether a file belongs to what everybody loads. Whatever else many pages share comes with the first of them. */
function isNeededByAll(file: string, graph: Graph): boolean {
  if (known?.graph !== graph) {
    const files = new Set([...everybodyOpens, professionalHome]);
    for (const each of files)
      for (const needed of graph.getModuleInfo(each)?.importedIds ?? []) files.add(needed);
    known = { graph, files };
  }
  return known.files.has(file);
}

/**
 * The first page comes in one file, and what many pages stand on in another: on a slow line each further request
 * costs more than some bytes that a page wouldn't need.
 */
const sharedFiles = [
  // It comes beside the first page's own file, and no update brings it again.
  { name: 'react', test: /node_modules.(react|react-dom|scheduler)\//, priority: 4 },
  { name: 'first', tags: ['$initial' as const], priority: 3 },
  // What signs in comes while the password is typed.
  {
    name: 'session',
    test: /src.core.(errors.app_error|account.(device_|auth_|session_reg)|platform.(secure|named)|backend.json|state.server_clock)/,
    priority: 2,
  },
  // Whoever has signed in waits for the lock; it mustn't wait for what others share.
  { name: 'lock', test: /app_lock|access.sign_out_(question|costs)/, priority: 1 },
  // The sign-in page sends for the backend's client, and for nothing else.
  {
    name: 'backend',
    test: /src.core.backend.(client|passing)|node_modules.@supabase.(?!storage)/,
    priority: 1,
  },
  // Nothing in these needs a feature, so that no two files need each other.
  {
    name: (file: string, graph: Graph) => (isNeededByAll(file, graph) && !fewHave.test(file) ? 'core' : null),
    debugName: 'core',
    test: /src.core|contract|node_modules|~icons/,
    minShareCount: 2,
  },
  // Many name what was measured, and few judge it.
  { name: 'measured', test: /contract.measurements.measurement_types/, minShareCount: 3 },
  {
    name: 'pages',
    test: (file: string) =>
      /src.core|contract.(?!measurements|dossier)/.test(file) &&
      (manyNeed.test(file) || !onlySomeNeed.test(file)),
    minShareCount: 3,
  },
  {
    name: 'photo',
    test: /src.core.(platform.(photo|picture)|ui.fields.(photo_source|document_source))/,
    minShareCount: 3,
  },
  // Single fields and their answers, for pages that hold no whole form.
  {
    name: 'fields',
    test: /src.core.(form.(answers|answer_list|form_field|form_problems|typed_field|use_joined|join_|observation)|errors.consultation|ui.dialogs.backend_error|ui.fields.(select_field|use_search|check_row|radio_rows|field_group|decimal_input|time_field)|reference.contact)/,
    minShareCount: 3,
  },
  // Whoever only looks doesn't wait for what others fill in, and who fills in a form not for what registers somebody.
  {
    name: 'form',
    test: /src.core.(form.(?!form_wizard|use_autosave|terms_q|confidential|contact_q|photo_capture)|geo(?!.zone_lists)|text.(input_f|written_n)|platform.(photo|picture|document_f)|ui.(?!facts.qr|fields.scan|pages.document|dialogs.hand))/,
    minShareCount: 3,
  },
  // Whether a value is dangerous, wherever one is shown.
  { name: 'judging', test: /judgement|evaluations/, minShareCount: 3 },
  // Everybody who signs in opens the home page.
  { name: 'home', test: /src.app.(signed_in|home.home_screen)\./ },
];

const views = () => [react(), icons()];

export default defineConfig(({ mode }) => ({
  plugins: [
    checkedSettings,
    ...views(),
    leanBackendClient(),
    firstPage(views),
    listOfFiles,
    pagePolicy,
    pagesAhead(({ moduleIds }) => moduleIds.some((file) => everybodyOpens.includes(file))),
    serviceWorker,
  ],
  publicDir: 'assets/public',
  css: { postcss: { plugins: stylesForOlder } },
  server: {
    proxy: Object.fromEntries(['/backend', '/api', '/operator', '/push'].map((path) => [path, localBackend])),
  },
  build: {
    target,
    assetsInlineLimit: 0,
    // What files may weigh, and which are large with reason, is the budget's to say.
    chunkSizeWarningLimit: 1000,
    // For the budget; nobody needs it who uses the application.
    manifest: mode === 'sandbox',
    chunkImportMap: true,
    modulePreload: { polyfill: false },
    rolldownOptions: {
      // What one page needs at once and another seldom lies with the first.
      checks: { bundlerTimings: false, ineffectiveDynamicImport: false },
      // A limit that several pages share is no file of its own.
      optimization: { inlineConst: { mode: 'all' } },
      output: {
        codeSplitting: { groups: sharedFiles },
        // Styles that come by themselves are called alike in both of their files.
        chunkFileNames: ({ name }) => `assets/${name.replace('.module', '')}-[hash].js`,
      },
    },
  },
}));
