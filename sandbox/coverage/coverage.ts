import { agreementProcedures } from './agreements';
import { checkProcedures } from './checks';
import { closeAnsweredComplaints, complaintProcedures } from './complaints';
import { consoleProcedures } from './console';
import { coverageDecisions } from './decisions';
import { employerDecisions, seedEmployers } from './employer_seeds';
import { employerProcedures } from './employers';
import { seedInsurersAndPlans } from './insurer_seeds';
import { invoiceReviewProcedures } from './invoice_reviews';
import { seedInvoices } from './invoice_seeds';
import { invoiceProcedures } from './invoices';
import { coverageListings } from './listings';
import { seedMembers } from './member_seeds';
import { endMemberships, membershipProcedures, membershipViews } from './memberships';
import { myCoverageProcedures } from './my_coverage';
import { planProcedures, planViews } from './plans';
import { coverageReportProcedures } from './report';

export const coverage = {
  procedures: [
    planProcedures,
    membershipProcedures,
    myCoverageProcedures,
    consoleProcedures,
    complaintProcedures,
    checkProcedures,
    agreementProcedures,
    invoiceProcedures,
    invoiceReviewProcedures,
    coverageReportProcedures,
    employerProcedures,
  ],
  views: [planViews, membershipViews],
  decisions: [coverageDecisions, employerDecisions],
  listings: [coverageListings],
  routines: [endMemberships, closeAnsweredComplaints],
  seeds: [seedInsurersAndPlans, seedMembers, seedInvoices, seedEmployers],
};
