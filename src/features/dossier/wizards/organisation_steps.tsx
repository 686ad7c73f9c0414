import IcOutlineFolder from '~icons/ic/outline-folder';
import { organisationRequiredDocuments } from '../../../../contract/dossier/required_documents';
import type { WizardStep } from '../../../core/form/form_wizard';
import type { PasswordStore } from '../../access/password/password_question';
import { requiredDocuments } from '../documents/required_documents_capture';
import { ApplicationAccountStep } from './application_account_step';
import { legibleDocumentsNote } from './notes';
import { organisationDeclarationSection } from './organisation_declaration';
import { addressItems, authorisationItems, identityItems } from './organisation_identity';
import { peopleItems } from './organisation_people';
import { serviceItems } from './organisation_services';

/** What an organisation is asked. Without a password the account exists already. */
export const organisationSteps = (accountKind: string, password: PasswordStore | null): WizardStep[] => [
  { title: ['Structure', 'Organisation'], items: identityItems(accountKind) },
  { title: ['Autorisation', 'Authorisation'], items: authorisationItems },
  { title: ['Adresse', 'Address'], items: addressItems },
  { title: 'Services', items: serviceItems },
  { title: ['Responsables', 'Managers'], items: peopleItems },
  {
    title: 'Documents',
    items: [
      legibleDocumentsNote,
      {
        kind: 'section',
        icon: <IcOutlineFolder />,
        title: ['Documents légaux', 'Legal documents'],
        items: [requiredDocuments(({ org_type }) => organisationRequiredDocuments(org_type))],
      },
    ],
  },
  {
    title: password ? ['Compte', 'Account'] : 'Signature',
    items: ApplicationAccountStep(password, [organisationDeclarationSection]),
    refusal: {
      about: ['signatory_name', 'signature_certified', 'terms_accepted'],
      sentence: [
        'La signature doit être celle du gérant déclaré (même nom complet), et les deux cases doivent être cochées.',
        "The signature must be the declared manager's (same full name), and both boxes must be ticked.",
      ],
    },
  },
];
