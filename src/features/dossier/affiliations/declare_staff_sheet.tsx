import { callAppRpc } from '../../../core/backend/backend';
import { mustBeOk } from '../../../core/errors/refusal';
import { FormDialog } from '../../../core/form/form_dialog';
import type { Questions } from '../../../core/form/form_item';
import { usePickLocalized } from '../../../core/text/language';
import { explainDeclaration, positionOf, positionQuestions } from './declaration';

const questions = [
  {
    kind: 'note',
    text: [
      'Seuls les professionnels déjà validés sur Tuvela peuvent être déclarés ; ils devront confirmer.',
      'Only professionals already approved on Tuvela can be declared; they will have to confirm.',
    ],
  },
  {
    kind: 'select',
    name: 'profession',
    label: 'Profession',
    options: {
      DOCTOR: ['Médecin', 'Doctor'],
      NURSE: ['Infirmier / Infirmière', 'Nurse'],
      MIDWIFE: ['Sage-femme', 'Midwife'],
      PHARMACIST: ['Pharmacien', 'Pharmacist'],
      BIOLOGIST: ['Biologiste', 'Biologist'],
      LAB_TECHNICIAN: ['Technicien de laboratoire', 'Lab technician'],
      PARAMEDIC: ['Ambulancier', 'Paramedic'],
    },
    assumed: 'DOCTOR',
  },
  {
    kind: 'text',
    name: 'license',
    label: ["Numéro d'inscription à l'ordre", 'Professional registration number'],
  },
  ...positionQuestions,
] as const satisfies Questions;

/** An organisation names somebody who works for it; closes with true once she has been asked to confirm. */
export function DeclareStaffSheet({ organisationId }: { organisationId: string }) {
  const pickLocalized = usePickLocalized();
  return (
    <FormDialog
      name="staff"
      about={organisationId}
      title={pickLocalized('Déclarer un membre du personnel', 'Declare a staff member')}
      saveLabel={pickLocalized('Envoyer la demande', 'Send request')}
      questions={questions}
      explain={explainDeclaration}
      save={async ({ profession, license, ...position }) => {
        mustBeOk(
          await callAppRpc('declare_staff', {
            p_org: organisationId,
            p_profession: profession,
            p_license_number: license,
            ...positionOf(position),
          }),
        );
      }}
    />
  );
}
