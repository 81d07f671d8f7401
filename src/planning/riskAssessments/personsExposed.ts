/*
 * Supplies a sentence on who is exposed to a hazard when nobody has written one. personsExposedBy
 * looks up its keys in the order given and takes the first that has an entry, so the caller
 * decides what goes first: describeRiskRow passes the factor before the activity. NOISE with
 * WORKING_AT_HEIGHT therefore gives the people in the noise area, not those below. The order of
 * the entries in the table has no influence. Factors and activities share this one table, so a key
 * means the same in either role.
 */
import type { LanguageCode } from '@/core/translations'

/**
 * Requires a text for each LanguageCode, so an entry that lacks one does not compile, and a new
 * language has to be added to each entry and to the default. The final lookup by language relies
 * on this: it picks the text without a fallback from one language to the other.
 */
type InBoth = Record<LanguageCode, string>

/** Whom a hazard reaches, by the activity or the factor that brings it. */
const PERSONS_EXPOSED_DEFAULTS: Partial<Record<string, InBoth>> = {
  VEHICLES: {
    en: 'Workers on foot, vehicle and plant drivers, site visitors',
    ar: 'العمال المشاة، وسائقو المركبات والمعدات، وزوار الموقع',
  },
  ROTATING_PARTS: {
    en: 'The machine or tool operator and anyone near the moving parts',
    ar: 'مشغل الآلة أو الأداة ومن يقترب من الأجزاء المتحركة',
  },
  SHARP_EDGES: {
    en: 'Workers handling sharp materials or tools',
    ar: 'العمال الذين يتعاملون مع المواد أو الأدوات الحادة',
  },
  STORED_ENERGY: {
    en: 'The maintenance or repair team working on the equipment',
    ar: 'فريق الصيانة أو الإصلاح ومن يعمل على المعدة',
  },
  PRESSURE: {
    en: 'Workers near hoses and pressurised systems',
    ar: 'العمال القريبون من الخراطيم والأنظمة المضغوطة',
  },
  CHEMICALS: {
    en: 'Workers using the product and people in the same area',
    ar: 'العمال الذين يستخدمون المادة ومن في نفس المنطقة',
  },
  VIBRATION: {
    en: 'Users of vibrating tools and equipment',
    ar: 'مستخدمو الأدوات والمعدات المهتزة',
  },
  HOT_SURFACES: {
    en: 'Workers touching hot parts or materials',
    ar: 'العمال الذين يلمسون الأجزاء أو المواد الساخنة',
  },
  LIGHTING: {
    en: 'Everyone working or passing in the poorly lit area',
    ar: 'كل العاملين والمارين في المنطقة ضعيفة الإضاءة',
  },
  MANUAL_LOADS: {
    en: 'Workers lifting or carrying loads by hand',
    ar: 'العمال الذين يحملون الأحمال أو ينقلونها يدويًا',
  },
  BIOLOGICAL: {
    en: 'Workers in contact with contaminated material',
    ar: 'العمال الذين يلامسون المواد الملوثة',
  },
  FALLING_OBJECTS: {
    en: 'Workers and passers-by in the area below',
    ar: 'العمال في المنطقة أسفل العمل والمارة',
  },
  FLYING_PARTICLES: {
    en: 'The tool user and people working nearby',
    ar: 'مستخدم الأداة ومن يعمل بالقرب منه',
  },
  ARC_RADIATION: {
    en: 'The welder and people working nearby',
    ar: 'عامل اللحام ومن يعمل بالقرب منه',
  },
  WELDING_FUMES: {
    en: 'The welder and people in the same area',
    ar: 'عامل اللحام ومن يعمل في نفس المنطقة',
  },
  NOISE: {
    en: 'The equipment user and people in the noise area',
    ar: 'مستخدم المعدة ومن يعمل في منطقة الضوضاء',
  },
  DUST: {
    en: 'The operative and people in the same area',
    ar: 'العامل المنفذ ومن يعمل في نفس المنطقة',
  },
  FIRE: {
    en: 'Everyone in the work area and adjacent areas',
    ar: 'كل من في منطقة العمل والمنطقة المجاورة',
  },
  ELECTRICITY: {
    en: 'The operative and anyone touching the equipment or cables',
    ar: 'العامل المنفذ ومن يلمس المعدات أو الكابلات',
  },
  WATER: {
    en: 'Workers near the water edge',
    ar: 'العاملون بجوار حافة المياه',
  },
  WEATHER: {
    en: 'Everyone working outdoors',
    ar: 'كل العاملين في الأماكن المكشوفة',
  },
  HEAT: {
    en: 'Everyone working in hot or sun-exposed areas',
    ar: 'كل العاملين في الأماكن الحارة أو المكشوفة للشمس',
  },
  SLIPS_TRIPS: {
    en: 'Everyone using the walkways and work area',
    ar: 'كل من يستخدم الممرات ومنطقة العمل',
  },
  EXCAVATION: {
    en: 'Workers inside and at the edge of the excavation',
    ar: 'العاملون داخل الحفر وعلى حوافه',
  },
  LIFTING: {
    en: 'The lifting crew and anyone in the load area',
    ar: 'طاقم الرفع وكل من في منطقة الحمل',
  },
  WORKING_AT_HEIGHT: {
    en: 'Workers at height and people below',
    ar: 'العاملون على الارتفاع ومن في المنطقة أسفلهم',
  },
  SCAFFOLDING: {
    en: 'Scaffold users and people below',
    ar: 'مستخدمو السقالة ومن في المنطقة أسفلها',
  },
  DEMOLITION: {
    en: 'The demolition crew and anyone in the collapse zone',
    ar: 'طاقم الهدم ومن في منطقة الانهيار المحتملة',
  },
  CONFINED_SPACES: {
    en: 'Entrants, the attendant and the rescue team',
    ar: 'الداخلون إلى المكان المحصور والمراقب وفريق الإنقاذ',
  },
  HOT_WORK: {
    en: 'The hot-work operative, the fire watch and people nearby',
    ar: 'منفذ الأعمال الساخنة ومراقب الحريق ومن بالقرب منهما',
  },
}

/**
 * The last resort when no key has an entry, be it null, undefined or unknown to the table. Because
 * of it personsExposedBy returns a sentence even for an empty list of keys, and callers need no
 * check of their own. It has to stay true of any step, as it is shown without knowing what the
 * hazard is. The tests of describeRiskRow compare the Arabic wording literally, so a change here
 * has to be made there too.
 */
const DEFAULT_PERSONS_EXPOSED: InBoth = {
  en: 'Workers doing this step and people working nearby',
  ar: 'العمال المنفذون لهذه الخطوة ومن يعمل بالقرب منهم',
}

/** The first key that tells whom the hazard reaches. */
export const personsExposedBy = (keys: (string | null | undefined)[], language: LanguageCode) =>
  (keys.map((key) => PERSONS_EXPOSED_DEFAULTS[key ?? '']).find(Boolean) ?? DEFAULT_PERSONS_EXPOSED)[language]
