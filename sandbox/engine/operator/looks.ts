import { Html } from './html';

/** The styles of the operator's page, in the colours of the application. */
export const looks = new Html(`
  :root {
    color-scheme: light dark;
    font: 15px/1.5 system-ui, sans-serif;
    --page: light-dark(#f4f8fe, #111318);
    --card: light-dark(#fff, #1d2024);
    --line: light-dark(#d9e4f4, #44474e);
    --title: light-dark(#013c7d, #d7e3ff);
    --link: light-dark(#0b5cd5, #abc7ff);
    --quiet: light-dark(#5b6b80, #c4c6d0);
    color: light-dark(#14243a, #e2e2e9);
    background: var(--page);
    scroll-padding-top: 5rem;
  }
  body { margin: 0; }
  header {
    position: sticky; top: 0; display: flex; flex-wrap: wrap; gap: .2rem 2rem; align-items: baseline;
    padding: .7rem max(1rem, 50vw - 37rem); background: #013c7d; color: #fff;
  }
  h1 { margin: 0; font-size: 1.25rem; }
  nav { display: flex; flex-wrap: wrap; gap: 0 1.2rem; }
  nav a { color: #fff; }
  nav a::first-letter, th::first-letter { text-transform: uppercase; }
  main { max-width: 74rem; margin: 0 auto; padding: 1rem; display: grid; gap: 1rem; }
  section { min-width: 0; padding: 1rem; background: var(--card); border: 1px solid var(--line); border-radius: 16px; }
  h2 { margin: 0 0 .5rem; font-size: 1.1rem; color: var(--title); }
  a { color: var(--link); }
  .wide { overflow: auto; max-height: 24rem; }
  table { border-collapse: collapse; width: 100%; min-width: 46rem; }
  th { position: sticky; top: 0; background: var(--card); color: var(--quiet); font-weight: 600; }
  th, td { text-align: start; vertical-align: top; padding: .4rem .8rem .4rem 0; }
  td { border-top: 1px solid var(--line); }
  td svg { display: block; width: 13rem; background: #fff; }
  form {
    display: grid; grid-template-columns: 16rem 1fr auto; gap: .5rem 1rem; align-items: end;
    padding: .7rem 0; border-top: 1px solid var(--line);
  }
  form div { display: flex; flex-wrap: wrap; gap: .5rem; min-width: 0; }
  h3 { margin: 0 0 .4rem; font-size: inherit; }
  label { display: grid; min-width: 0; font-size: .85em; color: var(--quiet); }
  select { width: min(24rem, 100%); }
  select, input, button { box-sizing: border-box; height: 2.4rem; padding: 0 .7rem; font: inherit; border-radius: 10px; }
  select, input { border: 1px solid var(--line); background: var(--page); }
  button { border: 0; background: #0b5cd5; color: #fff; font-weight: 700; cursor: pointer; }
  .done { margin: 0; padding: .7rem 1rem; border-radius: 12px; background: #03968f33; }
  @media (width < 50rem) { form { grid-template-columns: minmax(0, 1fr); } }
`);
