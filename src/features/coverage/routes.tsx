import { lazyPage } from '../../core/navigation/lazy_page';
import { type Route, route } from '../../core/navigation/route';

const insurance = lazyPage(async () => (await import('./membership/my_insurance_page')).MyInsurancePage);
const catalogue = lazyPage(
  async () => (await import('./catalogue/insurance_catalog_page')).InsuranceCatalogPage,
);
const offers = lazyPage(
  async () => (await import('./catalogue/organisation_offers_page')).OrganisationOffersPage,
);
const myCoverage = lazyPage(async () => (await import('./cards/my_coverage_page')).MyCoveragePage);
const insurer = lazyPage(async () => (await import('./insurer/insurer_page')).InsurerPage);

const coverageConsole = lazyPage(
  async () => (await import('./console/coverage_console_page')).CoverageConsolePage,
);

const invoice = lazyPage(async () => (await import('./invoices/invoice_detail_page')).InvoiceDetailPage);
const employer = lazyPage(async () => (await import('./employers/employer_space_page')).EmployerSpacePage);
const programme = lazyPage(
  async () => (await import('./employers/employer_programme_view')).EmployerProgrammeView,
);

export const coverageRoutes: Route[] = [
  route('/coverage', ({ query: asked }) => coverageConsole({ asked })),
  route(
    '/coverage/employers/:id',
    ({ params }) => programme({ programmeId: params.id, isInsurer: true }),
    '/coverage',
  ),
  route(
    '/coverage/invoices/:id',
    ({ params, query }) => invoice({ invoiceId: params.id, organisationId: query.get('org') ?? '' }),
    '/coverage',
  ),
  route('/employer', () => employer({})),
  route(
    '/employer/:id',
    ({ params }) => programme({ programmeId: params.id, isInsurer: false }),
    '/employer',
  ),
  route('/insurance', ({ query }) => insurance({ told: query.get('first') })),
  route('/insurance/catalog', () => catalogue({}), '/insurance'),
  route(
    '/insurance/catalog/:org',
    ({ params }) => offers({ organisationId: params.org }),
    '/insurance/catalog',
  ),
  route('/my-coverage', () => myCoverage({})),
  route('/insurer', () => insurer({})),
];
