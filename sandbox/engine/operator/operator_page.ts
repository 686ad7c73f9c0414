import { encodeQR } from 'qr';
import type { Tables } from '../../tables';
import type { Decision, Listing } from '../implementation';
import { Refusal } from '../refusal';
import { atomically } from '../table';
import type { World } from '../world';
import { Html, html } from './html';
import { looks } from './looks';

const ownNames = ['127.0.0.1', 'localhost'];

/** The operator's page at /operator, and what its forms send. Nothing here is open to other sites. */
export async function answerOperator(request: Request, world: World): Promise<Response> {
  const { hostname, pathname, searchParams } = new URL(request.url);
  // A site can give this machine a name of its own and then pass for this page.
  if (!ownNames.includes(hostname)) return new Response('Open this page as localhost.', { status: 403 });
  const name = pathname.replace(/^\/operator\/?/, '');
  const { decisions, listings } = world.capabilities;
  const decision = Object.hasOwn(decisions, name) ? decisions[name] : undefined;
  if (decision && request.method === 'POST') return takeDecision(request, name, decision, world);
  // Tests read here what the page shows.
  if (decision) return Response.json(decision.subjects(world.tables));
  const listing = Object.hasOwn(listings, name) ? listings[name] : undefined;
  if (listing) return Response.json(listing.rows(world.tables));
  if (name === 'outbox') return Response.json(world.tables.outbox.all().reverse());
  if (name !== '') return new Response('Not found', { status: 404 });
  const { text } = page(world, searchParams.get('done') ?? '');
  return new Response(text, {
    headers: {
      'content-type': 'text/html; charset=utf-8',
      'cache-control': 'no-store',
      'x-frame-options': 'DENY',
    },
  });
}

async function takeDecision(
  request: Request,
  name: string,
  decision: Decision,
  world: World,
): Promise<Response> {
  const origin = request.headers.get('origin');
  if (origin !== null && origin !== new URL(request.url).origin) {
    return new Response('Decisions are taken on this page only.', { status: 403 });
  }
  const written = Object.fromEntries(new URLSearchParams(await request.text()));
  const subjects = decision.subjects(world.tables);
  const subject = subjects.find(({ id }) => id === written.subject);
  if (!subject) {
    const open = subjects.map(({ id }) => id).join(', ') || 'nobody';
    return new Response(`"${decision.title}" is open for: ${open}`, { status: 400 });
  }
  try {
    atomically(() => decision.decide(subject.id, world, written));
  } catch (failure) {
    if (failure instanceof Refusal) return new Response(failure.code, { status: failure.status });
    throw failure;
  }
  return new Response(null, { status: 303, headers: { location: `/operator?done=${name}` } });
}

/** In UTC, as every instant of the backend. */
const time = (instant: string): string => instant.slice(0, 16).replace('T', ' ');

const shown = (value: string | number | null | undefined) =>
  typeof value === 'string' && /^\d{4}-\d\d-\d\dT/.test(value) ? time(value) : value;

function page({ tables, capabilities: { decisions, listings } }: World, done: string): Html {
  const open = Object.entries(decisions).filter(([, decision]) => decision.subjects(tables).length > 0);
  return html`<!doctype html>
<html lang="en">
<meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1">
<title>Tuvela operator</title>
<link rel="icon" href="/favicon.svg">
<style>${looks}</style>
<header>
<h1>Tuvela operator</h1>
<nav><a href="#messages">Mails and SMS</a><a href="#decisions">Decisions</a>${Object.keys(listings).map((name) => html`<a href="#${name}">${name.replaceAll('_', ' ')}</a>`)}<a href="/">Application</a></nav>
</header>
<main>
${Object.hasOwn(decisions, done) && html`<p class="done" role="status">Done: ${decisions[done]?.title}</p>`}
<section id="messages"><h2>Mails and SMS</h2>${messages(tables)}</section>
<section id="decisions"><h2>Decisions</h2>${open.map(([name, decision]) => decisionForm(name, decision, tables))}</section>
${Object.entries(listings).map(([name, listing]) => listed(name, listing, tables))}
</main>
</html>`;
}

function messages({ outbox }: Tables): Html {
  const rows = outbox.all().reverse();
  if (rows.length === 0) return html`<p>What the backend would have sent appears here.</p>`;
  return html`<div class="wide"><table>
<tr><th>Sent (UTC)<th>To<th>Text<th>Code</tr>
${rows.map(
  ({ sentAt, to, text, link, code }) =>
    html`<tr><td>${time(sentAt)}<td>${to}<td>${text} ${link && html`<a href="${link}">Open the link</a>`}<td><b>${code}</b></tr>`,
)}
</table></div>`;
}

/** One code opens at a time, so that a camera reads the right one. */
const scannable = (
  name: string,
  code: string,
): Html => html`<details name="${name}"><summary>${code}</summary>
${new Html(encodeQR(code, 'svg', { border: 4 }))}</details>`;

function listed(name: string, { title, scanned, rows }: Listing, tables: Tables): Html {
  const cell = (column: string, value: string | number | null | undefined) =>
    column === scanned && value ? scannable(name, String(value)) : shown(value);
  const all = rows(tables);
  const columns = Object.keys(all[0] ?? {});
  return html`<section id="${name}"><h2>${title}</h2>${
    all.length === 0
      ? html`<p>Nothing yet.</p>`
      : html`<div class="wide"><table>
<tr>${columns.map((column) => html`<th>${column.replaceAll('_', ' ')}`)}</tr>
${all.map((row) => html`<tr>${columns.map((column) => html`<td>${cell(column, row[column])}`)}</tr>`)}
</table></div>`
  }</section>`;
}

function decisionForm(name: string, { title, subjects, fields = {} }: Decision, tables: Tables): Html {
  return html`<form method="post" action="/operator/${name}">
<h3>${title}</h3>
<div>
<label>For <select name="subject">
${subjects(tables).map(({ id, label }) => html`<option value="${id}">${label}</option>`)}
</select></label>
${Object.entries(fields).map(([field, label]) => html`<label>${label} <input name="${field}"></label>`)}
</div>
<button aria-label="Decide: ${title}">Decide</button>
</form>`;
}
