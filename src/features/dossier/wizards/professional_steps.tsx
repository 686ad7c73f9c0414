import IcOutlinePerson from '~icons/ic/outline-person';
import IcOutlineSchool from '~icons/ic/outline-school';
import IcOutlineWorkspacePremium from '~icons/ic/outline-workspace-premium';
import { professionalRequiredDocuments } from '../../../../contract/dossier/required_documents';
import type { WizardStep } from '../../../core/form/form_wizard';
import type { Wording } from '../../../core/text/wording';
import type { PasswordStore } from '../../access/password/password_question';
import { IdentityDocumentCapture } from '../documents/identity_document_capture';
import { requiredDocuments } from '../documents/required_documents_capture';
import { applicationProfession } from '../vocabulary/application_profession';
import { ApplicationAccountStep } from './application_account_step';
import { legibleDocumentsNote, numberCheckedNote } from './notes';
import { personalItems } from './professional_personal';
import { practiceItems } from './professional_practice';
import { trainingItems } from './professional_training';

const personal: Wording = ['Informations personnelles', 'Personal information'];
const training: Wording = ['Profession et formation', 'Profession and training'];

/** What a health professional is asked. Without a password the account exists already. */
export function professionalSteps(accountKind: string, password: PasswordStore | null): WizardStep[] {
  const profession = applicationProfession(accountKind);
  return [
    {
      title: personal,
      items: [{ kind: 'section', icon: <IcOutlinePerson />, title: personal, items: personalItems }],
    },
    {
      title: training,
      items: [
        {
          kind: 'section',
          icon: <IcOutlineSchool />,
          title: training,
          items: [...trainingItems[profession], numberCheckedNote],
        },
      ],
    },
    { title: ['Exercice', 'Practice'], items: practiceItems(profession) },
    {
      title: 'Documents',
      items: [
        legibleDocumentsNote,
        IdentityDocumentCapture,
        {
          kind: 'section',
          icon: <IcOutlineWorkspacePremium />,
          title: ['Documents professionnels', 'Professional documents'],
          items: [requiredDocuments(({ specialty }) => professionalRequiredDocuments(profession, specialty))],
        },
      ],
    },
    {
      title: password ? ['Compte', 'Account'] : ['Vérification', 'Review'],
      items: ApplicationAccountStep(password),
    },
  ];
}
