/*
 * Pins the wording that describeResult produces, in English and Arabic, by running stored results
 * through it and comparing the strings. Most of the expectations sit in one table of rows, and a
 * single parametrised test reads it; a later test compares the kinds in that table with the
 * calculator's own list, so a new kind needs a row here. The remaining tests cover what the table
 * can't show: direction marks, limits set by a company, damaged numbers, chemical names and
 * results without a describer. Real translations are used through the shared i18next instance, so
 * both languages must be loaded there before the tests run.
 */
import i18next from 'i18next'
import { expect, test } from 'vitest'
import { CALCULATOR_KINDS } from '../calculatorKeys'
import { describeResult } from './describeResult'
import type { StoredCalculation } from './storedResult'

/**
 * getFixedT binds the translator to one language and the two namespaces without switching the
 * language of the shared instance, so one test can ask for English and Arabic in turn. The
 * language is handed over a second time because describeResult decides from that argument whether
 * to translate units and add direction marks. The two must agree: an Arabic translator with 'en'
 * would give Arabic words with Latin units and no marks.
 */
const describeIn = (language: string, calculation: StoredCalculation) =>
  describeResult(calculation, i18next.getFixedT(language, ['tasks', 'taskResults']), language)

/** What a reader sees: the marks that keep mixed scripts in order show nothing. */
const visible = (text: string) => text.replace(/[\u200E\u200F]/g, '')

/**
 * The cast lets a test give just the fields its sentence depends on, and also values the type
 * would refuse, such as an unknown tier or text in place of a number. The price is that the
 * compiler doesn't catch a misspelt field here; it would show up as a sentence that lacks a part.
 * Inputs default to an empty object because just the chemical names are tested with them.
 */
const stored = (outputs: object, inputs = {}) => ({ inputs, outputs }) as StoredCalculation

/** Each branch of each kind: the fields, the card, the report in English and in Arabic. */
const RESULTS: [kind: string, fields: object, card: string, report: string, arabicReport: string][] = [
  ['volume', { bankVolumeM3: 60 }, 'Bank volume: 60.00 m³', '60.00 m³', '60.00 م³'],
  [
    'protectiveSystem',
    { requirement: 'REQUIRED_ENGINEER_DESIGN' },
    'Protective system requirement: Required - registered professional engineer design (>= 6.1 m / 20 ft)',
    'Required - registered professional engineer design (≥ 6.1 m)',
    'مطلوب - تصميم مهندس مسجل (≥ 6.1 م)',
  ],
  [
    'protectiveSystem',
    { requirement: 'REQUIRED_STANDARD_DESIGN' },
    'Protective system requirement: Required (sloping, benching, shoring or trench box)',
    'Required (sloping, benching, shoring or trench box)',
    'مطلوب (ميل، تدريج، دعم أو صندوق خندق)',
  ],
  [
    'protectiveSystem',
    { requirement: 'NOT_REQUIRED_BELOW_THRESHOLD' },
    'Protective system requirement: Not required below threshold',
    'Not required below threshold',
    'غير مطلوب تحت الحد',
  ],
  [
    'maxSlope',
    { maxSlopeRatioHtoV: 1.5, maxSlopeDegrees: 34 },
    'Maximum allowable slope: 1.5H:1V (34°)',
    '1.5H:1V (34°)',
    '1.5H:1V (34°)',
  ],
  [
    'egress',
    { egressRequired: true, maxLateralTravelM: 7.62 },
    'Means of egress: Required - max 7.62 m lateral travel',
    'Required - max 7.62 m lateral travel',
    'مطلوب - أقصى مسافة جانبية 7.62 م',
  ],
  [
    'egress',
    { egressRequired: false, maxLateralTravelM: null },
    'Means of egress: Not required below 1.22 m (4 ft)',
    'Not required below 1.22 m (4 ft)',
    'غير مطلوب تحت 1.22 م',
  ],
  [
    'atmosphere',
    { depthTriggersEvaluation: true },
    'Atmosphere testing trigger: yes - test the air before anyone goes in',
    'Atmosphere testing triggered - depth exceeds threshold',
    'يتطلب فحص الجو - العمق يتجاوز الحد',
  ],
  [
    'atmosphere',
    { depthTriggersEvaluation: false },
    'Atmosphere testing trigger: no',
    'Not triggered below threshold',
    'غير مطلوب تحت الحد',
  ],
  [
    'spoilSetback',
    { compliant: true, minimumRequiredM: 0.61 },
    'Spoil setback: OK (min 0.61 m)',
    'OK (min 0.61 m)',
    'متوافق (الحد الأدنى 0.61 م)',
  ],
  [
    'spoilSetback',
    { compliant: false, minimumRequiredM: 1 },
    'Spoil setback: non-compliant (min 1 m)',
    'non-compliant (min 1 m)',
    'غير متوافق (الحد الأدنى 1 م)',
  ],
  [
    'nioshLift',
    { recommendedWeightLimitKg: 10.39, liftingIndex: 1.44, outOfRange: false, riskCategory: 'MODERATE' },
    'Lift risk assessment (NIOSH): RWL 10.39 kg · Lifting Index 1.44 · Moderate risk',
    'RWL 10.39 kg · Lifting Index 1.44 · Moderate risk',
    'الحد الموصى به 10.39 كجم · مؤشر الرفع 1.44 · خطر متوسط',
  ],
  [
    'nioshLift',
    { recommendedWeightLimitKg: 0, liftingIndex: null, outOfRange: true, riskCategory: 'HIGH' },
    "Lift risk assessment (NIOSH): RWL 0 kg · Lifting Index outside the equation's valid range - do not perform as a single manual lift · High risk",
    'RWL 0 kg · Lifting Index outside valid range - do not perform as a single manual lift · High risk',
    'الحد الموصى به 0 كجم · مؤشر الرفع خارج النطاق - لا تُنفَّذ كرفعة يدوية مفردة · خطر مرتفع',
  ],
  [
    'slingTension',
    { tensionPerLegKg: 577.35, requiresEngineeringApproval: false, compliant: null },
    'Sling tension: 577.35 kg/leg',
    '577.35 kg/leg',
    '577.35 كجم/فرع',
  ],
  [
    'slingTension',
    { tensionPerLegKg: 2366.2, requiresEngineeringApproval: true, compliant: true },
    'Sling tension: 2366.2 kg/leg · requires engineering approval (angle below 30°) · within rated capacity',
    '2366.2 kg/leg · requires engineering approval · within rated capacity',
    '2366.2 كجم/فرع · يتطلب موافقة هندسية · متوافق مع السعة المقننة',
  ],
  [
    'slingTension',
    { tensionPerLegKg: 600, compliant: false },
    'Sling tension: 600 kg/leg · exceeds rated capacity',
    '600 kg/leg · exceeds rated capacity',
    '600 كجم/فرع · يتجاوز السعة المقننة',
  ],
  [
    'fallClearance',
    { requiredClearanceM: 5.57, compliant: true, marginM: 0.43 },
    'Fall clearance: required 5.57 m · compliant (margin 0.43 m)',
    'Required clearance 5.57 m · compliant (margin 0.43 m)',
    'الخلوص المطلوب 5.57 م · متوافق (الهامش 0.43 م)',
  ],
  [
    'fallClearance',
    {
      requiredClearanceM: 7,
      compliant: false,
      marginM: -1,
      freeFallExceedsOshaLimit: true,
      decelerationDistanceExceedsOshaLimit: true,
    },
    'Fall clearance: required 7 m · non-compliant (margin -1 m) · exceeds the governing free fall limit · exceeds the governing deceleration distance limit',
    'Required clearance 7 m · non-compliant (margin -1 m) · exceeds free fall limit · exceeds deceleration distance limit',
    'الخلوص المطلوب 7 م · غير متوافق (الهامش -1 م) · يتجاوز حد السقوط الحر · يتجاوز حد مسافة الإبطاء',
  ],
  [
    'fallProtectionTrigger',
    { workingHeightM: 3, fallProtectionRequired: true, triggerM: 1.8288 },
    'Height of the working surface above the lower level (m): 3 m · fall protection required (governing height 1.8288 m)',
    'Height of the working surface above the lower level (m): 3 m · fall protection required (governing height 1.8288 m)',
    'ارتفاع سطح العمل فوق المستوى الأدنى (م): 3 م · تجب الحماية من السقوط (الارتفاع الحاكم 1.8288 م)',
  ],
  [
    'fallProtectionTrigger',
    { workingHeightM: 1, fallProtectionRequired: false, triggerM: 1.5 },
    'Height of the working surface above the lower level (m): 1 m · below the governing fall protection height (1.5 m)',
    'Height of the working surface above the lower level (m): 1 m · below the governing fall protection height (1.5 m)',
    'ارتفاع سطح العمل فوق المستوى الأدنى (م): 1 م · دون الارتفاع الحاكم للحماية من السقوط (1.5 م)',
  ],
  [
    'hotWorkFireWatch',
    {
      fireWatchRequired: true,
      minimumFireWatchDurationAfterWorkMinutes: 60,
      combustiblesMustBeRelocatedOrProtected: true,
    },
    'Fire watch required · minimum 60 min after work completion (NFPA 51B) · combustibles must be relocated or protected',
    'Fire watch required · 60 min after completion · combustibles must be relocated/protected',
    'مراقب حريق مطلوب · 60 دقيقة بعد الانتهاء · يجب إبعاد المواد القابلة للاحتراق أو حمايتها',
  ],
  [
    'hotWorkFireWatch',
    { fireWatchRequired: false, combustiblesMustBeRelocatedOrProtected: true },
    'Fire watch not required · combustibles must be relocated or protected',
    'Fire watch not required',
    'مراقب حريق غير مطلوب',
  ],
  [
    'storageCompatibility',
    { compatible: false },
    'Incompatible - must be segregated',
    'Incompatible - must be segregated ( + )',
    'غير متوافق - يجب الفصل ( + )',
  ],
  [
    'confinedSpaceDetermination',
    {
      isPermitRequiredConfinedSpace: true,
      atmosphereHazardous: true,
      requiresMechanicalRetrievalDevice: true,
    },
    'Permit-required confined space · hazardous atmosphere · mechanical retrieval device required (>5 ft / 1.524 m)',
    'Permit-required confined space · hazardous atmosphere · mechanical retrieval device required',
    'مكان محصور يتطلب تصريح دخول · جو خطر · يتطلب جهاز سحب ميكانيكي',
  ],
  [
    'confinedSpaceDetermination',
    { isPermitRequiredConfinedSpace: false },
    'Not permit-required',
    'Not permit-required',
    'لا يتطلب تصريح دخول',
  ],
  [
    'scaffoldCompliance',
    {
      minimumRequiredCapacityKg: 493.82,
      capacityCompliant: true,
      fallProtectionRequired: true,
      ladderOrStairAccessRequired: true,
    },
    'Minimum required capacity (4x factor): 493.82 kg · compliant · fall protection required · ladder/stair access required',
    'Minimum required capacity 493.82 kg · compliant · fall protection required · ladder/stair access required',
    'الحد الأدنى للسعة المطلوبة 493.82 كجم · متوافق · حماية من السقوط مطلوبة · وسيلة وصول (سلم/درج) مطلوبة',
  ],
  [
    'scaffoldCompliance',
    { minimumRequiredCapacityKg: 400, capacityCompliant: false },
    'Minimum required capacity (4x factor): 400 kg · non-compliant',
    'Minimum required capacity 400 kg · non-compliant',
    'الحد الأدنى للسعة المطلوبة 400 كجم · غير متوافق',
  ],
  [
    'gfciCompliance',
    { ruleApplies: false, compliant: null },
    'GFCI/AEGCP compliance: the specific 120V/15-20A/temporary-wiring rule does not apply to this receptacle',
    'the 120V/15-20A rule does not apply to this receptacle',
    'القاعدة الخاصة بـ120 فولت/15-20 أمبير لا تنطبق على هذا المقبس',
  ],
  [
    'gfciCompliance',
    { ruleApplies: true, compliant: true },
    'GFCI/AEGCP compliance: compliant',
    'compliant',
    'متوافق',
  ],
  [
    'gfciCompliance',
    { ruleApplies: true, compliant: false },
    'GFCI/AEGCP compliance: non-compliant',
    'non-compliant',
    'غير متوافق',
  ],
  [
    'masonryAccessZone',
    { requiredZoneDistanceM: 4.219, additionalBracingRequired: true, compliant: false },
    'Required limited-access zone: 4.219 m · additional bracing required (wall over 8 ft) · non-compliant',
    'Required limited-access zone 4.219 m · additional bracing required · non-compliant',
    'منطقة الوصول المحدودة المطلوبة 4.219 م · يتطلب دعامات إضافية · غير متوافق',
  ],
  [
    'masonryAccessZone',
    { requiredZoneDistanceM: 2.219, compliant: true },
    'Required limited-access zone: 2.219 m · compliant',
    'Required limited-access zone 2.219 m · compliant',
    'منطقة الوصول المحدودة المطلوبة 2.219 م · متوافق',
  ],
  [
    'steelErectionFallProtection',
    { tier: 'GENERAL_DUTY_BELOW_TRIGGER' },
    'Fall protection tier: below 15 ft trigger - no special protection',
    'below 15 ft trigger - no special protection',
    'أقل من حد 15 قدم - لا يتطلب حماية خاصة',
  ],
  [
    'steelErectionFallProtection',
    { tier: 'CONNECTOR_ALTERNATE_PROTECTION', twoStoryCaveatApplies: true },
    'Fall protection tier: connector alternate protection permitted (15-30 ft) · the real rule is two stories OR 30 ft, whichever is less - confirm actual story count',
    'connector alternate protection permitted (15-30 ft) · check two-story caveat',
    'يُسمح بحماية بديلة لعامل توصيل الكمرات (15-30 قدم) · راجع قاعدة الطابقين',
  ],
  [
    'steelErectionFallProtection',
    { tier: 'FULL_PROTECTION_REQUIRED' },
    'Fall protection tier: full protection required',
    'full protection required',
    'حماية كاملة مطلوبة',
  ],
  [
    'steelErectionFallProtection',
    { tier: 'NEW_TIER' },
    'Fall protection tier: NEW_TIER',
    'NEW_TIER',
    'NEW_TIER',
  ],
  [
    'steelErectionBoltCheck',
    { requiredBolts: 2, compliant: false, requiresCompetentPersonReview: true },
    'Required bolts before hoisting-line release: 2 · non-compliant - do not release the hoisting line · cantilevered member - requires real competent-person review, not a computed count',
    'Minimum 2 bolts · non-compliant · requires competent-person review',
    'الحد الأدنى 2 براغي · غير متوافق · يتطلب مراجعة شخص مختص',
  ],
  [
    'steelErectionBoltCheck',
    { requiredBolts: 1, compliant: true, requiresCompetentPersonReview: false },
    'Required bolts before hoisting-line release: 1 · compliant',
    'Minimum 1 bolts · compliant',
    'الحد الأدنى 1 براغي · متوافق',
  ],
  [
    'demolitionChuteSafety',
    {
      enclosedChuteRequired: true,
      chuteSectionMustBeFullyEnclosed: true,
      requiresControlledDischargeGate: true,
    },
    'enclosed chute required · this chute section must be fully enclosed · a controlled discharge gate is required',
    'enclosed chute required · chute section must be fully enclosed · controlled discharge gate required',
    'قناة تصريف مغلقة مطلوبة · يجب إغلاق قسم قناة التصريف بالكامل · بوابة تفريغ مُتحكم بها مطلوبة',
  ],
  [
    'demolitionChuteSafety',
    { enclosedChuteRequired: false },
    'enclosed chute not required below the 20 ft trigger',
    'enclosed chute not required',
    'قناة تصريف مغلقة غير مطلوبة',
  ],
  [
    'ladderSetupCompliance',
    {
      requiredBaseDistanceM: 1,
      actualAngleFromHorizontalDeg: 75.5225,
      baseSetupCompliant: true,
      landingExtensionCompliant: true,
      minimumRequiredCapacityKg: 330,
      loadCapacityCompliant: true,
    },
    'Required base distance: 1.00 m (actual angle 75.5°) · base setup compliant (4-to-1) · landing extension compliant (at least 0.9144 m) · Minimum required capacity: 330.0 kg · capacity compliant',
    'Required base distance 1.00 m (actual angle 75.5°) · compliant · landing extension compliant · Minimum capacity 330.0 kg · compliant',
    'مسافة القاعدة المطلوبة 1.00 م (الزاوية الفعلية 75.5°) · مطابق · امتداد السلم فوق سطح الهبوط مطابق · الحد الأدنى لسعة التحميل 330.0 كجم · مطابقة',
  ],
  [
    'ladderSetupCompliance',
    {
      requiredBaseDistanceM: 1,
      actualAngleFromHorizontalDeg: 72.5424,
      baseSetupCompliant: false,
      landingExtensionCompliant: false,
      minimumRequiredCapacityKg: 400,
      loadCapacityCompliant: false,
    },
    'Required base distance: 1.00 m (actual angle 72.5°) · base setup non-compliant - reposition to approximately 4-to-1 · landing extension below 0.9144 m - secure the top and add a grabrail · Minimum required capacity: 400.0 kg · capacity non-compliant - do not use this ladder for this load',
    'Required base distance 1.00 m (actual angle 72.5°) · non-compliant · landing extension below 0.9144 m · Minimum capacity 400.0 kg · non-compliant',
    'مسافة القاعدة المطلوبة 1.00 م (الزاوية الفعلية 72.5°) · غير مطابق · امتداد السلم أقل من 0.9144 م · الحد الأدنى لسعة التحميل 400.0 كجم · غير مطابقة',
  ],
  ['ladderSetupCompliance', {}, '', '', ''],
  [
    'powerLineClearance',
    { requiresUtilityOrEngineerDetermination: true },
    'over 1,000 kV - the utility owner/operator or a registered engineer must set the clearance',
    'over 1,000 kV - clearance set by the utility owner/operator or a registered engineer',
    'أكثر من 1000 كيلوفولت - تحدد المسافة الجهة المالكة للخط أو مهندس مسجل',
  ],
  [
    'powerLineClearance',
    {
      requiresUtilityOrEngineerDetermination: false,
      tableAClearanceFt: 35,
      tableAClearanceM: 10.668000000000001,
      planningTriggerFt: 50,
      planningTriggerM: 15.24,
      withinPlanningTrigger: true,
      clearanceCompliant: false,
    },
    'Table A minimum clearance: 35 ft (10.67 m) · planning trigger: 50 ft (15.24 m) · inside the trigger - deenergize, or apply the 50 ft/Table A measures · planned approach is inside the minimum clearance - not permitted',
    'Table A minimum clearance 35 ft (10.67 m) · planning trigger 50 ft (15.24 m) · inside the planning trigger · planned approach non-compliant',
    'مسافة الجدول A الدنيا 35 قدم (10.67 م) · حد التخطيط 50 قدم (15.24 م) · داخل حد التخطيط · المسافة المخططة غير مطابقة',
  ],
  [
    'powerLineClearance',
    {
      tableAClearanceFt: 10,
      tableAClearanceM: 3.048,
      planningTriggerFt: 26.246719160104984,
      planningTriggerM: 8,
      withinPlanningTrigger: false,
      clearanceCompliant: true,
    },
    'Table A minimum clearance: 10 ft (3.05 m) · planning trigger: 26.2467 ft (8.00 m) · planned approach keeps the minimum clearance',
    'Table A minimum clearance 10 ft (3.05 m) · planning trigger 26.2467 ft (8.00 m) · planned approach compliant',
    'مسافة الجدول A الدنيا 10 قدم (3.05 م) · حد التخطيط 26.2467 قدم (8.00 م) · المسافة المخططة مطابقة',
  ],
  [
    'gasCylinderCompliance',
    {
      requiredSeparationM: 6.096,
      storageSeparationCompliant: true,
      hoseTestPressurePsi: 300,
      hoseTestPressureBar: 20.68428,
    },
    'Required separation: 6.10 m · storage separation compliant · Hose retest pressure: 300 psi (20.7 bar)',
    'Required oxygen separation 6.10 m · compliant · Hose retest pressure 300 psi (20.7 bar)',
    'مسافة فصل الأكسجين المطلوبة 6.10 م · مطابق · ضغط إعادة اختبار الخرطوم 300 رطل/بوصة مربعة (20.7 بار)',
  ],
  [
    'gasCylinderCompliance',
    { requiredSeparationM: 8, storageSeparationCompliant: false },
    'Required separation: 8.00 m · storage separation non-compliant - increase the distance or add a compliant barrier',
    'Required oxygen separation 8.00 m · non-compliant',
    'مسافة فصل الأكسجين المطلوبة 8.00 م · غير مطابق',
  ],
  [
    'toolSetupCompliance',
    {
      cleaningAirCompliant: true,
      nailerMuzzleSafetyDeviceRequired: true,
      hoseFailureSafetyDeviceRequired: true,
      sprayGunSafetyDeviceRequired: true,
      wheelExposureCompliant: true,
      workRestCompliant: true,
    },
    'cleaning air below 30 psi · nailer muzzle safety device required · hose-failure safety device required · spray gun safety device required · wheel exposure compliant · work rest gap compliant',
    'cleaning air below 30 psi · nailer muzzle safety device required · hose-failure safety device required · spray gun safety device required · wheel exposure compliant · work rest gap compliant',
    'هواء التنظيف أقل من 30 رطلًا/بوصة مربعة · يلزم جهاز أمان على فوهة آلة التسمير · يلزم جهاز أمان ضد فشل الخرطوم · يلزم جهاز أمان لمسدس الرش · زاوية انكشاف العجلة مطابقة · مسافة مسند الشغل مطابقة',
  ],
  [
    'toolSetupCompliance',
    {
      cleaningAirCompliant: false,
      nailerMuzzleSafetyDeviceRequired: false,
      hoseFailureSafetyDeviceRequired: false,
      sprayGunSafetyDeviceRequired: false,
      wheelExposureCompliant: false,
      workRestCompliant: false,
    },
    'cleaning air at or above 30 psi - reduce pressure · nailer at or below 100 psi · hose at or below 12.7 mm ID · spray gun below 1,000 psi · wheel exposure too large - adjust the guard · work rest gap too large - readjust to 3.175 mm or less',
    'cleaning air too high · nailer at or below 100 psi · hose at or below 12.7 mm ID · spray gun below 1,000 psi · wheel exposure non-compliant · work rest gap non-compliant',
    'ضغط هواء التنظيف مرتفع · آلة التسمير 100 رطل/بوصة مربعة أو أقل · قطر الخرطوم 12.7 مم أو أقل · مسدس الرش أقل من 1000 رطل/بوصة مربعة · زاوية انكشاف العجلة غير مطابقة · مسافة مسند الشغل غير مطابقة',
  ],
  [
    'noiseExposure',
    {
      exposureFraction: 0.9375,
      exposureCompliant: true,
      exceedsHighestTableLevel: false,
      excludedHoursBelow90: 0.30000000000000004,
      impulsePeakCompliant: true,
    },
    'Combined exposure fraction: 0.94 · within Table D-2 · 0.3 h below 90 dBA not counted · impulse peak within 140 dB',
    'Combined exposure fraction 0.94 · within Table D-2 · peak within 140 dB',
    'نسبة التعرض المركب 0.94 · ضمن حدود الجدول D-2 · الذروة ضمن 140 ديسيبل',
  ],
  [
    'noiseExposure',
    {
      exposureFraction: 1.5,
      exposureCompliant: false,
      exceedsHighestTableLevel: true,
      excludedHoursBelow90: 0,
      impulsePeakCompliant: false,
    },
    'exceeds Table D-2 - apply controls and a hearing conservation program · a period above 115 dBA is beyond Table D-2 · impulse peak above 140 dB',
    'exceeds Table D-2 · period above 115 dBA · peak above 140 dB',
    'يتجاوز الجدول D-2 · فترة فوق 115 ديسيبل · الذروة فوق 140 ديسيبل',
  ],
  [
    'flammableLiquidsCompliance',
    {
      roomOutsideCabinetCompliant: true,
      roomExtinguisherWithin3mOfDoorRequired: true,
      cabinetCompliant: true,
      cabinetCountCompliant: true,
      outdoorPileCompliant: true,
      outdoorPileDistanceCompliant: true,
      transferSeparationRequired: true,
      ignitionClearanceCompliant: true,
    },
    'room quantity outside cabinets compliant · cabinet contents compliant · cabinet count compliant · outdoor pile size compliant · pile distance to building compliant · transfer area needs 7.62 m or 1-hour separation · ignition clearance compliant · 20-B extinguisher required within 3 m of the room door',
    'room quantity outside cabinets compliant · cabinet contents compliant · cabinet count compliant · outdoor pile size compliant · pile distance compliant · transfer area needs 7.62 m or 1-hour separation · ignition clearance compliant · 20-B extinguisher required within 3 m of the door',
    'الكمية خارج الخزائن مطابقة · محتويات الخزانة مطابقة · عدد الخزائن مطابق · حجم الكومة الخارجية مطابق · مسافة الكومة مطابقة · منطقة النقل تحتاج فصلًا 7.62 م أو ساعة مقاومة للحريق · المسافة من مصادر الاشتعال مطابقة · تلزم طفاية 20-B في حدود 3 م من الباب',
  ],
  [
    'flammableLiquidsCompliance',
    {
      roomOutsideCabinetCompliant: false,
      roomExtinguisherWithin3mOfDoorRequired: false,
      cabinetCompliant: false,
      cabinetCountCompliant: false,
      outdoorPileCompliant: false,
      outdoorPileDistanceCompliant: false,
      transferSeparationRequired: false,
      ignitionClearanceCompliant: false,
    },
    'too much outside cabinets - move into approved cabinets · cabinet over its limit · more than three cabinets in one storage area · outdoor pile over 1,100 gal · pile closer than 6.1 m to a building · transfer at or below 5 gal · ignition source closer than 15.24 m',
    'too much outside cabinets · cabinet over its limit · more than three cabinets · outdoor pile over 1,100 gal · pile closer than 6.1 m to a building · transfer at or below 5 gal · ignition source closer than 15.24 m',
    'الكمية خارج الخزائن زائدة · الخزانة تتجاوز حدها · أكثر من ثلاث خزائن · الكومة الخارجية تزيد على 1100 جالون · الكومة أقرب من 6.1 م إلى مبنى · النقل 5 جالونات أو أقل · مصدر اشتعال أقرب من 15.24 م',
  ],
  [
    'silicaExposure',
    {
      twaUgM3: 81.25,
      abovePel: true,
      atOrAboveActionLevel: true,
      monitoringAction: 'REPEAT_WITHIN_3_MONTHS',
    },
    '8-hour TWA: 81.3 µg/m³ · above the 50 µg/m³ PEL · repeat monitoring within 3 months',
    '8-hour TWA 81.3 µg/m³ · above the 50 µg/m³ PEL · repeat monitoring within 3 months',
    'المتوسط المرجح لثماني ساعات 81.3 ميكروغرام/م³ · فوق الحد المسموح به 50 ميكروغرام/م³ · أعد الرصد خلال 3 أشهر',
  ],
  [
    'silicaExposure',
    {
      twaUgM3: 50,
      abovePel: false,
      atOrAboveActionLevel: true,
      monitoringAction: 'REPEAT_WITHIN_6_MONTHS',
      medicalSurveillanceRequired: true,
    },
    '8-hour TWA: 50.0 µg/m³ · at or above the 25 µg/m³ action level · repeat monitoring within 6 months · medical surveillance required',
    '8-hour TWA 50.0 µg/m³ · at or above the 25 µg/m³ action level · repeat monitoring within 6 months · medical surveillance required',
    'المتوسط المرجح لثماني ساعات 50.0 ميكروغرام/م³ · عند مستوى الإجراء 25 ميكروغرام/م³ أو فوقه · أعد الرصد خلال 6 أشهر · الإشراف الطبي مطلوب',
  ],
  [
    'silicaExposure',
    {
      twaUgM3: 24,
      abovePel: false,
      atOrAboveActionLevel: false,
      monitoringAction: 'MAY_DISCONTINUE',
      medicalSurveillanceRequired: false,
    },
    '8-hour TWA: 24.0 µg/m³ · below the 25 µg/m³ action level · monitoring may be discontinued · under 30 respirator days - medical surveillance not triggered',
    '8-hour TWA 24.0 µg/m³ · below the action level · monitoring may be discontinued · medical surveillance not triggered',
    'المتوسط المرجح لثماني ساعات 24.0 ميكروغرام/م³ · دون مستوى الإجراء · يجوز إيقاف الرصد · الإشراف الطبي غير مطلوب',
  ],
]

// Vitest spreads a row over the five parameters and puts the kind and its fields in the title,
// which keeps several rows of one kind apart in the output. The rows also fix the rounding: a
// fraction of 0.9375 reads 0.94, 0.30000000000000004 hours read 0.3, a TWA of 81.25 reads 81.3,
// and 10.668000000000001 m reads 10.67. When a sentence is reworded in a translation, the matching
// string in the table has to change with it.
test.each(RESULTS)('%s with %o', (kind, fields, card, report, arabicReport) => {
  // Kind and fields lie side by side in one flat object, since the kind selects the describer and
  // the fields are what it reads. Fields left out of a row matter as much as those given: for a
  // sling, compliant null adds nothing to '577.35 kg/leg', while compliant false adds 'exceeds
  // rated capacity'. An empty ladder result still has a describer, so it yields an empty report
  // and not the JSON used for unknown kinds.
  const calculation = stored({ kind, ...fields })
  // toMatchObject compares the two sentences and ignores the other properties of the result, so
  // verdicts, obstacles and caveats are not pinned by this table. Card and report are checked
  // separately because they are worded separately: the card for a fall clearance begins 'Fall
  // clearance: required 5.57 m', the report 'Required clearance 5.57 m'.
  expect(describeIn('en', calculation)).toMatchObject({ card, report })
  // One Arabic description serves both checks below. The report is compared word for word, the
  // card just for leftovers of English, so a wrong but fully Arabic card would pass here.
  const arabic = describeIn('ar', calculation)
  // inArabic puts invisible marks after ' · ' and ': ' and before a negative number. They are
  // stripped before comparing, so that the strings in the table can be typed and read as plain
  // text. The consequence is that a lost mark goes unnoticed in this test; the margin test below
  // looks for one explicitly.
  expect(visible(arabic.report)).toBe(arabicReport)
  // Names of standards stay; everything else on the card is Arabic.
  const words = arabic.card.replace(/GFCI|NIOSH|NFPA 51B|NEW_TIER|\dH:1V|D-2|20-B/g, '')
  // Three things make a card fail: a brace left by a placeholder that was not filled in, two Latin
  // letters in a row in either case, or a text without a single Arabic character. One Latin letter
  // alone is let through, so the A of 'Table A' may stay. The third pattern needs at least one
  // character, which is why the empty card of the empty ladder result passes. A unit such as 'kg'
  // that escaped translation is caught by the second pattern.
  expect(words).not.toMatch(/\{|[a-z]{2}|^[^\u0600-\u06ff]+$/i)
})

// In right-to-left text a minus sign can be drawn on the far side of its number, and a shortfall
// of 0.9 m would then look like a margin of 0.9 m. A left-to-right mark directly before the minus
// keeps the two together. The table has a row with a margin of -1, but it is compared after the
// marks are removed, so this is the test that protects the mark.
test('what a margin lacks does not read in Arabic as what it has', () => {
  // The margin has to be negative, because inArabic adds this mark just where a space is followed
  // by a minus and a digit. A margin of 0.43 would get none.
  const tooLow = { kind: 'fallClearance', requiredClearanceM: 7, compliant: false, marginM: -0.9 }
  // The report is searched as it is, without visible, since the mark itself is what is being
  // looked for. A fragment is enough: the rest of the sentence has right-to-left marks after its
  // separators, which an exact comparison would have to spell out.
  expect(describeIn('ar', stored(tooLow)).report).toContain('(الهامش \u200E-0.9 م)')
})

// Cases where a limit other than the standard one governed, so the sentence must name that number.
// The table above shows the usual wording for comparison: egress reads 'below 1.22 m (4 ft)' there
// and must say 'below 1 m' here, and the steel trigger goes from 15 ft to 3 m, which changes the
// unit as well. The fields hold just enough to bring out the sentence that mentions the limit. The
// last two strings are the fragments expected in English and in Arabic, in that order.
test.each<[key: string, effective: number, kind: string, fields: object, named: string, inArabic: string]>([
  ['egressDepthTriggerM', 1, 'egress', { egressRequired: false }, 'below 1 m', '1 م'],
  [
    'steelFallProtectionTriggerM',
    3,
    'steelErectionFallProtection',
    { tier: 'GENERAL_DUTY_BELOW_TRIGGER' },
    'below 3 m trigger',
    'حد 3 م',
  ],
  [
    'ladderLandingExtensionM',
    1.2,
    'ladderSetupCompliance',
    { landingExtensionCompliant: false },
    'below 1.2 m',
    'أقل من 1.2 م',
  ],
  [
    'flammableIgnitionClearanceM',
    20,
    'flammableLiquidsCompliance',
    { ignitionClearanceCompliant: false },
    'closer than 20 m',
    'أقرب من 20 م',
  ],
  ['silicaPelUgM3', 40, 'silicaExposure', { twaUgM3: 50, abovePel: true }, 'above the 40 µg', '40 ميكرو'],
  [
    'silicaActionLevelUgM3',
    20,
    'silicaExposure',
    { twaUgM3: 25, atOrAboveActionLevel: true },
    'above the 20 µg',
    '20 ميكرو',
  ],
])(
  'a sentence names the limit of the company where it governed: %s',
  (key, effective, kind, fields, ...named) => {
    // A list with one entry, shaped like the one describeResult reads from the outputs. There the
    // limits are worked into the sentence first and inArabic runs on the outcome, so a Latin unit
    // after a digit that comes in with the limit is still translated. With the two steps swapped,
    // such a unit would stay Latin in the Arabic text.
    const governingLimits = [{ key, effective, governedBy: 'POLICY' }]
    // The rest parameter collects the two expected fragments, English first. Declaring the pairs
    // as const keeps them two-item tuples, so that the language and its fragment are taken apart
    // with their own types.
    for (const [language, limit] of [
      ['en', named[0]],
      ['ar', named[1]],
    ] as const) {
      // The limits belong inside the outputs, next to the kind, because describeResult looks for
      // them there and not among the inputs.
      const { card, report } = describeIn(language, stored({ kind, ...fields, governingLimits }))
      // Card and report are built from separate wordings, so a limit replaced in one of them says
      // nothing about the other. Just a fragment is compared, as the words around it are already
      // pinned by the table.
      expect(visible(card)).toContain(limit)
      // This repeats the check for the printed report: a reader of the paper must find the same
      // number as a reader of the task page, for example 40 and not 50 for the silica PEL.
      expect(visible(report)).toContain(limit)
    }
  },
)

// Stored outputs may be older or newer than the code that reads them, so a describer can't rely on
// a number being one. Formatting must put a dash in its place and go on, because an exception here
// would stop describeResult before it returned anything, and with it whatever shows the task.
test('a number that another version stored as words does not keep the task from opening', () => {
  // With 60 the same sentence reads 'Bank volume: 60.00 m³'. Here the label and the unit stay and
  // just the number gives way to the dash.
  expect(describeIn('en', stored({ kind: 'volume', bankVolumeM3: 'much' })).card).toBe('Bank volume: — m³')
})

// This keeps the table complete. A kind added to the calculators without a row fails here, and so
// does a row whose kind the calculators don't list. It asks for one row per kind and no more, so a
// new branch of a known kind, such as another tier, has to be added to the table by hand.
test('every kind of result has its sentences', () => {
  // flat takes lists of kinds apart by one level, so an entry that holds several kinds counts with
  // each of them.
  const kinds = Object.values(CALCULATOR_KINDS).flat()
  // Comparing sets drops repeats, which is needed because many kinds have several rows;
  // protectiveSystem alone has three. Order doesn't matter either, so rows may be grouped freely.
  expect(new Set(RESULTS.map(([kind]) => kind))).toEqual(new Set(kinds))
})

// The names of the chemicals come from the inputs and not from the outputs, so this case can't be
// written as a row of the table, which holds outputs alone. The row for this kind there has no
// inputs, and its report accordingly shows '( + )' without names.
test('stored chemicals are named in words', () => {
  const outputs = { kind: 'storageCompatibility', compatible: true }
  // The classes are stored as codes. The sentence has to show their translated names in the order
  // A, then B: ACIDS and FLAMMABLES become 'Acids + Flammables'.
  const inputs = { storageHazardClassA: 'ACIDS', storageHazardClassB: 'FLAMMABLES' }
  // The compatible answer is tested here because the table has just the incompatible one for this
  // kind.
  expect(describeIn('en', stored(outputs, inputs))).toMatchObject({
    card: 'Compatible for co-storage (Acids + Flammables)',
    report: 'Compatible for co-storage (Acids + Flammables)',
  })
  // An exact comparison works without removing marks, because this sentence has no ' · ', no ': '
  // and no negative number, the three places where inArabic inserts one. If the translation gains
  // such a separator, the expected text needs visible or the mark.
  expect(describeIn('ar', stored(outputs, inputs)).card).toBe('يمكن تخزينها معًا (أحماض + مواد قابلة للاشتعال)')
})

// A missing describer leaves the statements undefined, and the report then falls back to the
// stored outputs as JSON while the card stays empty. That differs from a describer that finds
// nothing to say, which gives an empty report. Printing the raw data means that a result of an
// unknown kind still reaches the paper.
test('a result that nobody has words for is printed as it was stored', () => {
  // These are the values left when there are no statements and no limits. toEqual treats an
  // undefined property like an absent one, so the verdict passes either way, but a verdict with a
  // value or an extra property with one would fail.
  const unknown = { card: '', verdict: undefined, obstacles: [], unjudged: [], caveat: '', companyLimits: '' }
  // 'toString' is a telling name for an unknown kind, since plain objects inherit a function
  // called that. A bare lookup in the describers would find it and take it for a describer; the
  // expected JSON shows that it must count as unknown.
  expect(describeIn('en', stored({ kind: 'toString', x: 1 }))).toEqual({
    ...unknown,
    report: '{"kind":"toString","x":1}',
  })
  // Outputs can be null, which the type allows, so no cast is needed here. The fallback turns null
  // into an empty object before printing, so the report reads '{}' and not 'null'.
  expect(describeIn('en', { inputs: {}, outputs: null })).toEqual({ ...unknown, report: '{}' })
})
