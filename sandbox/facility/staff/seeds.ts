/*
 * Fills the world with document rules, two nurses and a set of staff declarations in various
 * states, each with its history, papers and files. The inner function declare does the work: it
 * inserts the declaration, then the events and assignment that its status implies, then its
 * papers. Rules must be seeded first, because papers take their label from them. Dates are counted
 * from the world's clock, so the cases keep their distance to today.
 */
import { isTraining, type StaffDeclarationFields } from '../../../contract/facility/staff';
import type { StaffAction } from '../../../contract/facility/staff_declarations';
import { seedUserId } from '../../account/seeds';
import { openProfessional } from '../../dossier/seeds/open_professional';
import { seedId } from '../../engine/seed_id';
import type { World } from '../../engine/world';
import { secondNurseId } from '../../workspace/nursing_seeds';
import { seedHospitalId, seedWardId, wardDoctorId } from '../../workspace/ward_seeds';
import { isEditable } from './register';
import { seedDocumentRules, seedRuleId } from './rule_seeds';
import type { StaffDeclaration, StaffDocument } from './tables';

const villageCentreId = seedId('organisation Centre de santé de Tshikula');

/** By the first name of the declared person. */
export const seedDeclarationId = (name: string): string => seedId(`staff declaration ${name}`);

/** Hands it to whoever wants to see how a declaration is joined. */
export const seedInviteCode = 'MBTE-2345';

/** Nurses with an account and without work: one of them has been declared, the other not yet. */
function seedNurses(world: World): void {
  const nurse = { kind: 'NURSE', daysAgo: 90, worksAt: [] } as const;
  // The licence number returns as the professional number in Odette's declaration below; change
  // both together.
  const ids = { id: seedId('user nurse Odette'), phone: '+243820000063', licenseNumber: 'ONIC-21733' };
  openProfessional(world, { ...nurse, ...ids, names: ['Mabiala', 'Nzola', 'Odette'], worksAt: [] });
  openProfessional(world, {
    ...nurse,
    id: seedId('user nurse Solange'),
    phone: '+243820000062',
    licenseNumber: 'ONIC-21804',
    names: ['Tshibola', 'Kanku', 'Solange'],
    worksAt: [],
  });
}

/**
 * Starting values for each declaration: unless told otherwise, it is for a nurse employed on the
 * seeded ward. Somebody without a department needs an explicit null.
 */
const nothing: StaffDeclarationFields = {
  last_name: '',
  middle_name: '',
  first_name: '',
  phone: '',
  email: '',
  specialty: '',
  professional_number: '',
  function_title: '',
  category_other: '',
  training_institution: '',
  training_program: '',
  training_objectives: '',
  category: 'NURSE',
  relation_type: 'EMPLOYEE',
  department_id: seedWardId,
  supervisor_user_id: null,
  starts_on: null,
  ends_on: null,
  birth_date: null,
};

/**
 * The key is a rule code, optionally followed by a space and a word that tells two papers for one
 * rule apart.
 */
type Papers = Record<string, Partial<StaffDocument>>;

/** A paper as it lies in the store, drawn. */
const drawnPaper = (title: string): string =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="600" height="800"><rect width="600" height="800" fill="#f7f4ea"/><text x="60" y="120" font-family="sans-serif" font-size="26">${title}</text></svg>`;

export function seedStaff(world: World): void {
  const { tables, clock, files } = world;
  seedDocumentRules(tables, seedHospitalId);
  seedNurses(world);
  const managerId = seedUserId('HOSPITAL');
  // Shared by all declarations, whatever their organisation, as in the register: the village
  // centre's declaration gets DP-00002.
  let number = 0;

  const declare = (
    names: [last: string, middle: string, first: string],
    status: StaffDeclaration['status'],
    details: Partial<StaffDeclaration>,
    papers: Papers = {},
    daysAgo = 20,
  ) => {
    const [last_name, middle_name, first_name] = names;
    const at = clock.now({ days: -daysAgo });
    // The engagement starts on the day it was declared, 20 days ago by default, unless the details
    // name another day.
    const fields = { ...nothing, starts_on: clock.dayOf(at), last_name, middle_name, first_name, ...details };
    number += 1;
    // The fields are spread after the defaults, so details can replace the id, organisation,
    // invite code or status note. Status and inTraining come last and always win.
    const declaration = tables.staffDeclarations.insert({
      id: seedDeclarationId(first_name),
      organisationId: seedHospitalId,
      reference: `DP-${String(number).padStart(5, '0')}`,
      statusNote: null,
      statusSince: at,
      exceptionReason: null,
      trainingEvaluation: null,
      certificateIssuedAt: null,
      inviteCode: `${seedId(first_name).slice(0, 4).toUpperCase()}-${number}234`,
      affiliationId: null,
      ...fields,
      status,
      inTraining: isTraining(fields.category, fields.relation_type),
    });
    const { id: declarationId, organisationId } = declaration;
    const past: StaffAction[] = ['CREATED'];
    // Rebuilds the steps that led to the status. INFO_REQUESTED gives CREATED, SUBMITTED,
    // INFO_REQUESTED; the last step is added only if it isn't there yet, so SUBMITTED appears
    // once.
    if (!isEditable(status) || status === 'INFO_REQUESTED') past.push('SUBMITTED');
    if (['APPROVED', 'SUSPENDED', 'ENDED'].includes(status)) past.push('APPROVED');
    if (status !== 'DRAFT' && status !== 'INCOMPLETE' && !past.includes(status)) past.push(status);
    // All steps share one time, so only the order of insertion tells which came first.
    for (const action of past) {
      tables.staffEvents.insert({ declarationId, action, note: null, userId: managerId, at });
    }
    // Holds for suspended and ended declarations as well, since both were approved before.
    if (past.includes('APPROVED')) {
      tables.staffAssignments.insert({
        declarationId,
        kind: 'ASSIGNMENT',
        departmentId: fields.department_id,
        endsOn: fields.ends_on,
        note: null,
        userId: managerId,
        at,
      });
    }
    for (const [code, paper] of Object.entries(papers)) {
      // 'LICENCE old' belongs to the rule LICENCE, while its path ends in licence-old.png and so
      // doesn't collide with that of the current licence.
      const ruleId = seedRuleId(code.split(' ')[0] ?? '');
      const label = tables.staffDocumentRules.get(ruleId)?.labelFr ?? code;
      const filePath = `${organisationId}/${declarationId}/${code.toLowerCase().replace(' ', '-')}.png`;
      const kept = {
        contentType: 'image/svg+xml',
        cacheControl: 'no-store',
        createdAt: at,
        ownerId: managerId,
      };
      // The file lies under the same path that the row below keeps in filePath; without it the
      // paper would point to nothing.
      files.add({ bucket: 'staff-documents', path: filePath, ...kept }, Buffer.from(drawnPaper(label)));
      // A paper is ACCEPTED and without an end unless its own entry says otherwise.
      tables.staffDocuments.insert({
        declarationId,
        ruleId,
        label,
        reference: null,
        issuer: null,
        issuedOn: null,
        expiresOn: null,
        status: 'ACCEPTED',
        filePath,
        uploadedAt: at,
        uploadedByUserId: managerId,
        reviewedByUserId: null,
        reviewNote: null,
        ...paper,
      });
    }
    return declaration;
  };
  const complete: Papers = { IDENTITY: {}, DIPLOMA: {}, LICENCE: { expiresOn: clock.today({ years: 2 }) } };
  const waiting = { status: 'TO_VERIFY' } as const;

  // LICENCE keeps the place it has in complete, so the replaced one is inserted after it. The
  // checklist still shows the current one, because it drops REPLACED papers before it takes the
  // last. With 20 days left, that licence reads TO_RENEW.
  const clarisse = declare(
    ['KABONGO', 'MUTOMBO', 'Clarisse'],
    'APPROVED',
    { professional_number: 'ONIC-20418', function_title: 'Infirmière', ends_on: clock.today({ days: 25 }) },
    {
      ...complete,
      'LICENCE old': { status: 'REPLACED', expiresOn: clock.today({ days: -300 }) },
      LICENCE: { expiresOn: clock.today({ days: 20 }), reference: 'ONIC-20418' },
    },
    120,
  );
  // Looks for an affiliation seeded elsewhere, so that seed has to run before this one; without it
  // the declaration stays unlinked.
  const engagement = tables.affiliations.find(
    ({ userId, organisationId }) => userId === secondNurseId && organisationId === seedHospitalId,
  );
  if (engagement) {
    // Declaration and affiliation point at each other, so both sides are written.
    tables.affiliations.update(engagement.id, { declarationId: clarisse.id });
    tables.staffDeclarations.update(clarisse.id, { affiliationId: engagement.id });
  }
  // The village's health centre wants her too, and waits for her answer.
  const second = declare(['KABONGO', 'MUTOMBO', 'Clarisse'], 'SUBMITTED', {
    id: seedDeclarationId('Clarisse, Tshikula'),
    organisationId: villageCentreId,
    department_id: seedId(`department ${villageCentreId} MATERNITY`),
    relation_type: 'CONTRACTOR',
    professional_number: 'ONIC-20418',
  });
  const asked = tables.affiliations.insert({
    id: seedId('affiliation Clarisse Tshikula'),
    organisationId: villageCentreId,
    userId: secondNurseId,
    departmentId: second.department_id,
    functionTitle: null,
    isManager: false,
    status: 'PENDING',
    initiatedBy: 'ORGANIZATION',
    declarationId: second.id,
    createdAt: clock.now({ days: -1 }),
  });
  // Closes the circle: the affiliation needed the declaration's id, so the declaration can name
  // the affiliation only now.
  tables.staffDeclarations.update(second.id, { affiliationId: asked.id });

  // Brings its own id, because the first name alone would give that of the first Clarisse. The
  // professional number is hers too, in small letters.
  declare(['KABONGO', '', 'Clarisse'], 'DRAFT', {
    id: seedDeclarationId('Clarisse again'),
    professional_number: 'onic-20418',
  });
  // Only the identity document is TO_VERIFY, so papersToVerify leaves the other two out.
  declare(
    ['MABIALA', 'NZOLA', 'Odette'],
    'SUBMITTED',
    { professional_number: 'ONIC-21733' },
    {
      IDENTITY: waiting,
      DIPLOMA: { status: 'UNDER_REVIEW' },
      LICENCE: { status: 'SUBMITTED' },
    },
  );
  // The identity document is stored as ACCEPTED but ended four days ago, so it reads EXPIRED. The
  // other two show their stored status, with the note of whoever looked at them.
  declare(
    ['LUSAMBA', 'KALONJI', 'Trésor'],
    'INCOMPLETE',
    { category: 'LAB', inviteCode: seedInviteCode },
    {
      IDENTITY: { expiresOn: clock.today({ days: -4 }) },
      DIPLOMA: { status: 'REJECTED', reviewNote: 'Photo illisible' },
      LICENCE: { status: 'CORRECTIONS_REQUIRED', reviewNote: 'Il manque la deuxième page' },
    },
  );
  // Diploma and licence are not asked of this category, but the identity document is, and without
  // papers it reads MISSING.
  declare(['BOLA', 'MPETI', 'Josiane'], 'UNDER_REVIEW', {
    category: 'ADMIN',
    function_title: 'Caissière',
    department_id: null,
    exceptionReason: "Carte d'identité en cours de renouvellement",
  });
  // Nine days of waiting exceed the seven that the reminders allow, so this one is due for a
  // reminder.
  declare(['NDAYA', 'MUKENDI', 'Rachel'], 'INFO_REQUESTED', {
    category: 'PHARMACIST',
    department_id: null,
    statusNote: 'Précisez le numéro professionnel',
    statusSince: clock.now({ days: -9 }),
  });
  // The agreement has 60 days left, beyond the 30 of the renewal notice, so it reads ACCEPTED
  // although the training itself ends in 10.
  declare(
    ['MAKELA', 'DIASIVI', 'Gloire'],
    'APPROVED',
    {
      category: 'TRAINEE',
      relation_type: 'TRAINEE',
      supervisor_user_id: wardDoctorId,
      training_institution: 'Institut supérieur des techniques médicales',
      training_program: 'Soins infirmiers, troisième année',
      ends_on: clock.today({ days: 10 }),
    },
    { IDENTITY: {}, TRAINING_AGREEMENT: { expiresOn: clock.today({ days: 60 }) } },
    80,
  );
  declare(['KIALA', 'NSONA', 'Blaise'], 'SUSPENDED', {
    category: 'TECHNICIAN',
    statusNote: 'Absence prolongée sans nouvelles',
  });
  // The end has passed, but only APPROVED declarations count as ending, so no renewal is asked
  // for.
  declare(['EYENGA', 'BOKILO', 'Sylvie'], 'ENDED', {
    category: 'MIDWIFE',
    department_id: seedId(`department ${seedHospitalId} MATERNITY`),
    statusNote: 'Départ à la retraite',
    ends_on: clock.today({ days: -12 }),
  });
  // Counts as over in the register: listed after those still going, with no missing papers.
  declare(['OMANGA', 'LOKO', 'Dieudonné'], 'REJECTED', {
    category: 'SPECIALIST',
    specialty: 'Cardiologie',
    statusNote: 'Diplôme non reconnu',
  });
}
